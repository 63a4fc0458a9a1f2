#pragma once

#include "records/gs_shared.h"
#include "ui/QVBaseCellScript.h"

class Grid;
class Label;
class ProgressBar;
class StarRow;
class VornBagItemScript;

// One achievement in a list: its progress and its reward. In the player's own list, he takes the reward here.
class UIAchievementItemScript : public QVBaseCellScript {
public:
	void SetDisPlay(const RecordRef<GSProto::AchievementItem> &data, bool isOwn);
	const RecordRef<GSProto::AchievementItem> &GetAchievementItem() const { return mData; }
	void PlayAnimation(); // makes the icons of the reward fly to their counters

private:
	void OnReceiveAchievementClick();

	// Filled in by the template.
	Ref<VornBagItemScript> mTextureIcon;
	Ref<Label> mLabelName, mLabelDes;
	Ref<StarRow> mStars;
	Ref<Grid> mRewardObj;
	Ref<Object> mRewardCell;
	Ref<Object> mPropressObj; // contains the progress bar
	Ref<ProgressBar> mPropressSlider;
	Ref<Label> mLabelPropress;
	Ref<Object> mGetBtn;
	Ref<Object> mCompleteObj; // shown once the reward was taken

	RecordRef<GSProto::AchievementItem> mData;

	DESCRIBED(UIAchievementItemScript, QVBaseCellScript)
};
