#pragma once

#include "records/gs_shared.h"
#include "ui/QVBaseCellScript.h"

class AlphaTween;
class Label;
class ProgressBar;
class VornBagItemScript;

namespace QVGame {
struct AchievementItem;
}

// The task to link the garden. Its description depends on the service.
inline constexpr int AccountTask = 181;

// One main task in the strip: its picture, and how far it is.
class FenroTaskItemScript : public QVBaseCellScript {
public:
	void SetDisPlay(const RecordRef<GSProto::AchievementItem> &task);
	// Shows the player that the task has progressed.
	void UpdateProgress(const RecordRef<GSProto::AchievementItem> &task);
	void UpdateData();
	int TaskID() const { return mData ? mData->iAchievementID : 0; }

	// Shows the picture of a task: something of the game, or a texture of its own.
	static void ShowIcon(VornBagItemScript &cell, const QVGame::AchievementItem &row);

private:
	void OnClick();

	// Filled in by the template.
	Ref<VornBagItemScript> mBagItem;
	Ref<Label> mLabelNum;
	Ref<ProgressBar> mProgress;
	Ref<AlphaTween> mTweenAlphaFinishArrow;

	RecordRef<GSProto::AchievementItem> mData;
	RecordRef<GSProto::AchievementItem> mFormer; // the task that stood here before the strip was last sorted
	double mSorted = -1;                         // when that was

	DESCRIBED(FenroTaskItemScript, QVBaseCellScript)
};
