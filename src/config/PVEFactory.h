#pragma once

#include "config/TableOwner.h"
#include "records/qv_battle.h"

// The levels that are played alone, and the opponents there.
class PVEFactory : public TableOwner<PVEFactory> {
public:
	// The editor reads the tables from the resources.
	void Initlize(bool bIsEditor);

	const RecordRef<QVGame::PvELevelItem> &PvELevelItem(int id) const { return mPvELevelItemDic.Find(id); }
	const RecordRef<QVGame::PvERobotItem> &PvERobotItem(int id) const { return mPvERobotItemDic.Find(id); }

private:
	ConfigTable<QVGame::PvELevel> mPvELevelItemDic;
	ConfigTable<QVGame::PvERobot> mPvERobotItemDic;
};
