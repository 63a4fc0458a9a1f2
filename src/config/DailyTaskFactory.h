#pragma once

#include "config/TableOwner.h"
#include "records/qv_progress.h"

// The tasks of a day, the rewards for the points that they bring, and the presents for each day of a month.
class DailyTaskFactory : public TableOwner<DailyTaskFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::DayTaskItem> &GetDayTaskItem(int id) const { return mDailyTaskItemDic.Find(id); }
	bool ExistTaskID(int TaskID) const { return bool(GetDayTaskItem(TaskID)); }
	const RecordRef<QVGame::VitalityRewardItem> &GetVitalityRewardItem(int id) const
	{
		return mVitalityRewardList.Find(id);
	}
	const std::vector<RecordRef<QVGame::VitalityRewardItem>> &GetVitalityRewardIDList() const
	{
		return mVitalityRewardList.Rows();
	}
	// Returns the presents of a month, in the order of the days.
	std::vector<RecordRef<QVGame::SignInItem>> GetSignInItemByMonth(int month) const;

private:
	ConfigTable<QVGame::DayTask> mDailyTaskItemDic;
	ConfigTable<QVGame::VitalityReward> mVitalityRewardList;
	ConfigTable<QVGame::SignIn, &QVGame::SignInItem::mMonth, &QVGame::SignInItem::mDay> mSignInItemList;
};
