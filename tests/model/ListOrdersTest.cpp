#include "model/ListOrders.h"

#include <algorithm>
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
template <class Row>
std::vector<int> Sorted(std::vector<RecordRef<Row>> rows, auto order, int Row::*id)
{
	std::ranges::stable_sort(rows, order);
	std::vector<int> ids;
	for (const auto &row : rows)
		ids.push_back(row ? (*row).*id : 0);
	return ids;
}
}

TEST(ListOrders, HeroesCountAsWhatTheyFightLike)
{
	const std::vector<RecordRef<TankItemInfo>> heroes = {TankItemInfo{.mTankID = 1, .iCurQuilty = 2, .iPropLevel = 9},
		TankItemInfo{.mTankID = 2, .iPropLevel = 50, .mIsResonate = true, .mResonateLevel = 5},
		TankItemInfo{.mTankID = 4, .iCurQuilty = 3, .iPropLevel = 9},
		TankItemInfo{.mTankID = 3, .iCurQuilty = 3, .iPropLevel = 9}};
	EXPECT_THAT(Sorted(heroes, CompareHeroItemInfo(), &TankItemInfo::mTankID), ElementsAre(3, 4, 1, 2));
	EXPECT_THAT(Sorted(heroes, CompareHeroItemInfo2(), &TankItemInfo::mTankID), ElementsAre(2, 3, 4, 1));
}

TEST(ListOrders, TheBestEquipmentComesFirstAndEqualOnesStayAsTheyCame)
{
	const std::vector<EquipRef> equipment = {EquipInfo{.mUUID = 1, .mFightValue = 50, .mQuilty = 2},
		EquipInfo{.mUUID = 9, .mFightValue = 10, .mQuilty = 3}, EquipInfo{.mUUID = 4, .mFightValue = 10, .mQuilty = 3},
		EquipRef(), EquipInfo{.mUUID = 5, .mFightValue = 20, .mQuilty = 3}};
	EXPECT_THAT(Sorted(equipment, CompareEquipInfoItemInfo(), &EquipInfo::mUUID), ElementsAre(0, 5, 4, 9, 1));

	using Goods = QVGame::ElementProduceItem;
	const std::vector<RecordRef<Goods>> goods = {
		Goods{.mID = 7, .mUnLockLevel = 2}, Goods{.mID = 3, .mUnLockLevel = 1}, Goods{.mID = 1, .mUnLockLevel = 2}};
	EXPECT_THAT(Sorted(goods, CompareElementOrder(), &Goods::mID), ElementsAre(3, 7, 1));
}
