#pragma once

#include "config/TableOwner.h"
#include "records/qv_board.h"

// The tables of buildings: their prices and levels. For each building, only the last of its levels in the table is
// kept: all levels are of the same kind, which is all that the board asks for.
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
	// Returns the last building that a row of the shop sells; an empty row when there is none.
	RecordRef<QVGame::BuildingBuildItem> BuildingBuildItemByShopId(int id) const;

	// Buildings cannot be upgraded: they grow by being combined. The price is one that nobody can pay.
	static bool IsCanUpgrade(int) { return false; }
	static int GetUpgradeNeedDiamondById(int) { return 1'000'000; }

	// Returns a building time as a text, in the two largest units.
	static std::string GetTimeStr(int time);
	// Returns the price in diamonds of what is missing for a building: seconds (type 0), energy (1) or magic sticks
	// (2).
	static int GetNeedDiamondByType(int num, int type);
	// How much energy (iron) and how many magic sticks (source) the player lacks for a price.
	struct Missing {
		int iron;
		int source;
	};
	static Missing GetAddSource(std::string_view price);

private:
	ConfigTable<QVGame::BuildingLvUp, &QVGame::BuildingLvUpItem::mBuildingId> mBuildingLvUpItemDic;
	ConfigTable<QVGame::BuildingBuild, &QVGame::BuildingBuildItem::mBuildingId> mBuildingBuildItemDic;
};
