#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Routine.h"

#include <string>

// Sends a picture of the screen, or a text, to other people by the device's share sheet.
class OrvaneShareManager : public QVMonoSignleton<OrvaneShareManager> {
public:
	// Takes a picture at the end of this frame, keeps it in the game's data folder, and shares it.
	Routine Screenshot();
	void ShareScreenshotWithText(const std::string &text);
	// Deletes the pictures that this class has taken.
	void Clear_SavedScreenShots();

	DESCRIBED(OrvaneShareManager, Component)
};
