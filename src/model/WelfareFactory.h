#pragma once

#include "config/TableOwner.h"
#include "records/qv_progress.h"

// The activities, and what they give.
class WelfareFactory : public TableOwner<WelfareFactory> {
public:
	void Initlize();

private:
	ConfigTable<QVGame::Activity, &QVGame::ActivityItem::mActivityID> mActivityDic;
	ConfigTable<QVGame::ActivityTime, &QVGame::ActivityTimeItem::mActivityID> mActivityTimeDic;
};
