#include "model/ListOrders.h"

#include <algorithm>
#include <gmock/gmock.h>

TEST(ListOrders, HeroesCountAsWhatTheyFightLike)
{
	std::vector<RecordRef<TankItemInfo>> heroes = {TankItemInfo{.mTankID = 1, .iCurQuilty = 2, .iHealthLv = 9},
		TankItemInfo{.mTankID = 2, .iHealthLv = 50, .mIsResonate = true, .mResonateLevel = 5},
		TankItemInfo{.mTankID = 4, .iCurQuilty = 3, .iHealthLv = 9},
		TankItemInfo{.mTankID = 3, .iCurQuilty = 3, .iHealthLv = 9}};
	std::ranges::stable_sort(heroes, CompareHeroItemInfo());
	std::vector<int> ids;
	for (const auto &hero : heroes)
		ids.push_back(hero->mTankID);
	EXPECT_THAT(ids, testing::ElementsAre(3, 4, 1, 2));
}
