#pragma once

#include "config/TableOwner.h"
#include "records/gs_shared.h"
#include "records/qv_battle.h"

// The levels that are played alone, and the opponents there. The board game has none of them.
class PVEFactory : public TableOwner<PVEFactory> {
public:
	// The editor reads the tables from the resources.
	void Initlize(bool bIsEditor);

	const RecordRef<QVGame::PvELevelItem> &PvELevelItem(int id) const { return mPvELevelItemDic.Find(id); }
	const RecordRef<QVGame::PvELevelItem> &lastPvELevelItem() const;
	// By kind (GSProto::enPVEType).
	const RecordRef<QVGame::PvELevelItem> &GetPvELevelItemByType(int type) const;
	std::vector<RecordRef<QVGame::PvELevelItem>> PvELevelListByAreaID(int iAreaID) const;
	bool IsBossLevel(int id) const;
	// Areas count from 0. The first level of one, which names it; its level with a boss; and the area that has a ground
	// (mMapStyle), or -1.
	RecordRef<QVGame::PvELevelItem> GetAreaInfo(int index) const;
	const RecordRef<QVGame::PvELevelItem> &GetBossInfo(int index) const;
	int GetAreaIndex(int iMapIndex) const;

	const RecordRef<QVGame::PvERobotItem> &PveRobotItem(std::string_view strAccountID) const;
	// The opponent of a level, with the level's cards if it has none of its own.
	RecordRef<QVGame::PvERobotItem> GetPveRobot(int iPveID) const;

private:
	std::vector<RecordRef<QVGame::PvELevelItem>> Areas() const; // the first level of each

	ConfigTable<QVGame::PvELevel> mPvELevelItemDic;
	ConfigTable<QVGame::PvERobot> mPvERobotItemDic;
};
