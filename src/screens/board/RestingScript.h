#pragma once

#include "screens/home/SpeedUpOffer.h"

class ProgressBar;
class UITextureInfo;

// The common part of the windows about landscapes and habitats: how far they have grown, and how long they still rest
// after a harvest. The player can end the rest.
class RestingScript : public SpeedUpOffer {
protected:
	// Shows the level that the block has reached, and its points on the way to the next one.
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
