#pragma once

#include "config/StepList.h"
#include "config/TableOwner.h"
#include "records/qv_progress.h"

// The tables of the timed activities (eActivityType): the steps of each with their rewards, and whether it has a board
// of its own.
class WelfareFactory : public TableOwner<WelfareFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::ActivityItem> &GetActivityItem(int iActivityID) const
	{
		return mActivityItemDic.Find(iActivityID);
	}
	const RecordRef<QVGame::ActivityTimeItem> &GetActivityTimeItem(int iActivityTimeID) const
	{
		return mActivityTimeItemDic.Find(iActivityTimeID);
	}
	int ActivityTimeCount() const { return int(mActivityTimeItemDic.Rows().size()); }
	static bool CheckIsMapActivity(int activityID);

	// Returns the number of steps of an activity.
	int GetMaxProgress(int activityTime) const;
	// Returns how far this much experience leads in an activity.
	StepProgress CurrentActivityTimeProgress(int activityTime, int exp) const;

private:
	ConfigTable<QVGame::Activity, &QVGame::ActivityItem::mActivityID> mActivityItemDic;
	ConfigTable<QVGame::ActivityTime, &QVGame::ActivityTimeItem::mActivityID> mActivityTimeItemDic;
};
