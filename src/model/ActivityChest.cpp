#include "model/ActivityChest.h"

#include "engine/Text.h"

#include <algorithm>

int activityChest::ShopIdOf(const QVGame::VitalityRewardItem &row)
{
	const std::vector<std::string> award = Split(row.mAward, '#');
	return award.size() > 2 ? TryReadInt(award[2]).value_or(0) : 0;
}

activityChest::State activityChest::StateFor(const PlayInfoData &profile, const QVGame::VitalityRewardItem &row)
{
	const int shopId = ShopIdOf(row);
	if (std::ranges::any_of(profile.mShopItemList,
			[&](const auto &bought) { return bought->iProductID == shopId && bought->iAlreadyBuyCount > 0; }))
		return State::Taken;
	return row.mNeed <= profile.mTaskActivity ? State::Ready : State::Shut;
}
