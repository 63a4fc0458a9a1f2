#pragma once

#include "config/TableOwner.h"
#include "records/qv_board.h"

// The buildings: what they cost, and their levels. Of the levels only the last one in the table is kept; all levels of
// a building are of one kind, and that is what the board asks for.
class BuildingLvUpFactory : public TableOwner<BuildingLvUpFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::BuildingLvUpItem> &BuildingLvUpItem(int id) const { return mBuildingLvUpItemDic.Find(id); }
	const RecordRef<QVGame::BuildingBuildItem> &BuildingBuildItem(int id) const
	{
		return mBuildingBuildItemDic.Find(id);
	}

private:
	ConfigTable<QVGame::BuildingLvUp, &QVGame::BuildingLvUpItem::mBuildingId> mBuildingLvUpItemDic;
	ConfigTable<QVGame::BuildingBuild, &QVGame::BuildingBuildItem::mBuildingId> mBuildingBuildItemDic;
};
