#include "model/LevelRewards.h"

#include "config/AwardList.h"
#include "config/PlayerFactory.h"
#include "garden/CounterGains.h"
#include "model/ShopFactory.h"

namespace {
void OnRise(ePropId gained, int before, int now)
{
	if (gained != eP_Exp && gained != eP_InstanceExp)
		return;
	const bool isMainGame = gained == eP_Exp;
	const PlayerFactory &players = PlayerFactory::GetInstance();
	const auto levelOf = [&](int experience) {
		return isMainGame ? players.GetLevelByTotal(experience) : players.GetInstanceLevelByTotalExp(experience);
	};
	if (!isMainGame)
		*levelRewards::unseenOfIsland += levelOf(now) - levelOf(before);
	for (int level = levelOf(before) + 1; level <= levelOf(now); level++)
		for (const GSProto::AwardUnit &award : ReadAwardUnits(levelRewards::Of(level, isMainGame)))
			ShopFactory::AddToCounter(award);
}
const bool isKnown = (onCounterGain = OnRise, true);
}

std::string levelRewards::Of(int level, bool isMainGame)
{
	const auto &row = PlayerFactory::GetInstance().GetExpItem(level);
	if (!row)
		return "";
	return isMainGame ? row->mUpgradeReward : row->mInstanceUpgradeReward;
}
