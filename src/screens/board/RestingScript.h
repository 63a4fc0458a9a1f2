#pragma once

#include "screens/home/SpeedUpOffer.h"

class ProgressBar;
class UITextureInfo;

// What a landscape and a habitat tell while they rest after a harvest: how far they have grown, and how long they still
// rest. That can be ended.
class RestingScript : public SpeedUpOffer {
protected:
	// The level that it has reached, and its points on the way to the next one.
	void ShowGrowth(int blockId);
	void Answer(enClickType type) override;

private:
	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfo;
	Ref<Label> mLabelLevel;
	Ref<Label> mLabelProgress;
	Ref<ProgressBar> mProgressValue;

	DESCRIBED(RestingScript, SpeedUpOffer)
};
