#pragma once

#include "elements/FenroSuperTipScript.h"

class Label;
class Picture;

// A rising line about something that was gathered: its picture, and how many.
class FenroHarvestTipScript : public FenroSuperTipScript {
public:
	// Item 0 has no picture.
	void SetDisplay(int number, int itemId, float delay, float duration);

private:
	Ref<Picture> mTextureInfo;
	Ref<Label> mLabelNum;

	DESCRIBED(FenroHarvestTipScript, FenroSuperTipScript)
};
