#pragma once

#include "core/QVMonoSignleton.h"

#include <string>

// Sends a picture of the screen, or a text, to other people by the device's own sheet.
class OrvaneShareManager : public QVMonoSignleton<OrvaneShareManager> {
public:
	// At the end of this frame.
	void Screenshot();
	void ShareScreenshotWithText(const std::string &text);
	// Only its own pictures.
	void Clear_SavedScreenShots();

protected:
	void OnLate() override;

private:
	bool mIsWanted = false;

	DESCRIBED(OrvaneShareManager, Component)
};
