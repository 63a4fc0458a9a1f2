#pragma once

#include "config/TableOwner.h"
#include "records/gs_shared.h"
#include "records/qv_battle.h"

// The levels that are played alone, and the opponents there. The board game has none of them.
class PVEFactory : public TableOwner<PVEFactory> {
public:
	// Loads the tables, from the built-in resources for the editor and from the bundle for the game.
	void Initlize(bool bIsEditor);

	const RecordRef<QVGame::PvELevelItem> &PvELevelItem(int id) const { return mPvELevelItemDic.Find(id); }
	const RecordRef<QVGame::PvELevelItem> &lastPvELevelItem() const;
	// Returns the first level of a kind (GSProto::enPVEType).
	const RecordRef<QVGame::PvELevelItem> &GetPvELevelItemByType(int type) const;
	std::vector<RecordRef<QVGame::PvELevelItem>> PvELevelListByAreaID(int iAreaID) const;
	bool IsBossLevel(int id) const;
	// Areas are numbered from 0. GetAreaInfo returns the first level of an area, which names the area, and GetBossInfo
	// its level with a boss. GetAreaIndex returns the area with a ground (mMapStyle), or -1.
	RecordRef<QVGame::PvELevelItem> GetAreaInfo(int index) const;
	const RecordRef<QVGame::PvELevelItem> &GetBossInfo(int index) const;
	int GetAreaIndex(int iMapIndex) const;

	const RecordRef<QVGame::PvERobotItem> &PveRobotItem(std::string_view strAccountID) const;
	// Returns the opponent of a level. An opponent without cards gets the level's cards.
	RecordRef<QVGame::PvERobotItem> GetPveRobot(int iPveID) const;

private:
	std::vector<RecordRef<QVGame::PvELevelItem>> Areas() const; // returns the first level of each area

	ConfigTable<QVGame::PvELevel> mPvELevelItemDic;
	ConfigTable<QVGame::PvERobot> mPvERobotItemDic;
};
