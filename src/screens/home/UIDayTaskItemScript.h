#pragma once

#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "ui/QVBaseCellScript.h"

class DayActivityScript;
class Grid;
class Label;
class LabelAmbilightScript;
class ProgressBar;
class QVGridScript;
class Sprite;
class UITextureInfo;
struct Award;
struct EventArgs_DayTaskReq;

// The state of a task's reward, as in iGetRewardStatus.
enum TaskReward { CanBeTaken = 1, UnderWay, Taken };

// One task of the day: what is to be done, how far it is, what it brings, and a button that takes the reward or leads
// to where the task can be done. The player can trade a task for another. The cell can also show an achievement
// (SetDisPlay2), which no list of the game does yet.
class UIDayTaskItemScript : public QVBaseCellScript {
public:
	// Without a task, it shows the player's activity points of today.
	void SetDisPlay(const RecordRef<GSProto::DayTaskData> &task);
	void SetDisPlay2(const RecordRef<GSProto::AchievementItem> &achievement);
	int GetDayTaskID() const { return mData ? mData->iTaskID : -1; }

	// Called when the server has given the reward of a task (EVENT_DAYTASK_REQ). If the task stands in this list, its
	// diamonds fly from there to their counter.
	static void HandleReward(const QVGridScript &list, const EventArgs_DayTaskReq &taken);

	// Whether the server gives an award itself, as it does with diamonds. All else is given by the game.
	static bool IsFromServer(const Award &award);

private:
	void PlayAnimation();
	void ShowName(const std::string &name, bool isSpecial = false);
	void ShowIcon(const std::string &art);
	void ShowState(); // shows the state of a task of the day
	void Show(int status, int done, int goal, bool isForCard = false);
	void Reward(const std::string &awards);
	void OnReceiveAchievementClick();
	void OnTaken(bool isTaken);
	void OnJumpClick();
	void OnLockPTClick();
	void OnRefreshTaskBtnClick();

	// Filled in by the template.
	Ref<Label> mLabelName;
	Ref<LabelAmbilightScript> mNameLight; // for tasks that need the monthly card
	Ref<ProgressBar> mPropress;
	Ref<Label> mLabelPropress;
	Ref<Grid> mRewardGrid;
	Ref<Object> mGetBtn;
	Ref<Object> mJumpBtn;
	Ref<Object> mCompleteObj;
	Ref<Object> mTradeBtn;
	Ref<Object> mLockBtn; // in place of mGetBtn, for players without the monthly card
	Ref<Sprite> mBg;
	Ref<UITextureInfo> mTextureIcon;
	Ref<Object> mPrefabReward;
	Ref<DayActivityScript> mActivity;

	RecordRef<GSProto::DayTaskData> mData;
	RecordRef<GSProto::AchievementItem> mData2;

	DESCRIBED(UIDayTaskItemScript, QVBaseCellScript)
};
