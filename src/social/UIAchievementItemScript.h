#pragma once

#include "records/gs_shared.h"
#include "ui/QVBaseCellScript.h"

class Grid;
class Label;
class ProgressBar;
class StarRow;
class VornBagItemScript;

// One thing that a player has achieved, or is about to: how far it is, and what it brings. Its owner takes the reward
// here.
class UIAchievementItemScript : public QVBaseCellScript {
public:
	void SetDisPlay(const RecordRef<GSProto::AchievementItem> &data, bool isOwn);
	const RecordRef<GSProto::AchievementItem> &GetAchievementItem() const { return mData; }
	void PlayAnimation(); // what it brings flies to its counters

private:
	void OnReceiveAchievementClick();

	// Filled in by the template.
	Ref<VornBagItemScript> mTextureIcon;
	Ref<Label> mLabelName, mLabelDes;
	Ref<StarRow> mStars;
	Ref<Grid> mRewardObj;
	Ref<Object> mRewardCell;
	Ref<Object> mPropressObj; // around the progress
	Ref<ProgressBar> mPropressSlider;
	Ref<Label> mLabelPropress;
	Ref<Object> mGetBtn;
	Ref<Object> mCompleteObj; // the reward was taken

	RecordRef<GSProto::AchievementItem> mData;

	DESCRIBED(UIAchievementItemScript, QVBaseCellScript)
};
