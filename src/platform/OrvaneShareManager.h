#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Routine.h"

#include <string>

// Sends a picture of the screen, or a text, to other people by the device's own sheet.
class OrvaneShareManager : public QVMonoSignleton<OrvaneShareManager> {
public:
	// At the end of this frame. The picture stays in the folder of what the game keeps.
	Routine Screenshot();
	void ShareScreenshotWithText(const std::string &text);
	// Only its own pictures.
	void Clear_SavedScreenShots();

	DESCRIBED(OrvaneShareManager, Component)
};
