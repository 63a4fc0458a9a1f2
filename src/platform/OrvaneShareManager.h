#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Routine.h"

#include <string>

// Shares a screenshot or a text with other people, through the device's share sheet.
class OrvaneShareManager : public QVMonoSignleton<OrvaneShareManager> {
public:
	// Takes a screenshot at the end of this frame, saves it in the game's data folder, and shares it.
	Routine Screenshot();
	void ShareScreenshotWithText(const std::string &text);
	// Deletes the pictures that this class has taken.
	void Clear_SavedScreenShots();

	DESCRIBED(OrvaneShareManager, Component)
};
