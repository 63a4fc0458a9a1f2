#pragma once

#include "config/TableOwner.h"
#include "records/qv_board.h"

// The buildings: what they cost, and their levels. Of the levels only the last one in the table is kept; all levels of
// a building are of one kind, and that is what the board asks for.
class BuildingLvUpFactory : public TableOwner<BuildingLvUpFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::BuildingLvUpItem> &BuildingLvUpItem(int id) const { return mBuildingLvUpItemDic.Find(id); }
	std::vector<RecordRef<QVGame::BuildingLvUpItem>> BuildingLvUpItemByType(int type) const;

	const RecordRef<QVGame::BuildingBuildItem> &BuildingBuildItem(int id) const
	{
		return mBuildingBuildItemDic.Find(id);
	}
	const std::vector<RecordRef<QVGame::BuildingBuildItem>> &BuildingBuildItemAll() const
	{
		return mBuildingBuildItemDic.Rows();
	}
	std::vector<RecordRef<QVGame::BuildingBuildItem>> BuildingBuildItemByType(int type) const;
	// The last one that a row of the shop sells; an empty one when there is none.
	RecordRef<QVGame::BuildingBuildItem> BuildingBuildItemByShopId(int id) const;

	// Buildings grow by being combined. To upgrade one is not possible, and nobody could pay for it.
	static bool IsCanUpgrade(int) { return false; }
	static int GetUpgradeNeedDiamondById(int) { return 1'000'000; }

	// How long it takes to build: the two largest units.
	static std::string GetTimeStr(int time);
	// The price in diamonds of what is missing to build: of seconds (type 0), energy (1) or magic sticks (2).
	static int GetNeedDiamondByType(int num, int type);
	// How much more energy and how many more magic sticks a price takes than the player has.
	struct Missing {
		int iron;
		int source;
	};
	static Missing GetAddSource(std::string_view price);

private:
	ConfigTable<QVGame::BuildingLvUp, &QVGame::BuildingLvUpItem::mBuildingId> mBuildingLvUpItemDic;
	ConfigTable<QVGame::BuildingBuild, &QVGame::BuildingBuildItem::mBuildingId> mBuildingBuildItemDic;
};
