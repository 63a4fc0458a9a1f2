#include "model/LevelRewards.h"

#include "config/AwardList.h"
#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "garden/BoardCounters.h"
#include "garden/CounterGains.h"
#include "garden/OpenMap.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"

namespace {
void Give(const Award &award, bool isMainGame)
{
	BoardCounters &counters = BoardCounters::GetInstance();
	switch (award.id) {
	case CounterItem::Gold:
		counters.Add(eP_Gold, award.value);
		counters.Add(eP_GoldLifeEarned, award.value);
		break;
	case CounterItem::Diamonds:
		ShopSystem::SendChangeDiamondRequest(award.value);
		break;
	case CounterItem::Energy:
		isMainGame ? counters.Add(eP_Energy, award.value) : BoardCounters::AddEnergy(award.value);
		break;
	default:
		if (const int counter = ItemFactory::ItemID2PropID(award.id); counter > eP_None)
			counters.Add(ePropId(counter), award.value);
	}
}

void OnRise(ePropId counter, int before, int now)
{
	if (counter != eP_Exp && counter != eP_InstanceExp)
		return;
	const bool isMainGame = counter == eP_Exp;
	const PlayerFactory &players = PlayerFactory::GetInstance();
	const auto levelOf = [&](int experience) {
		return isMainGame ? players.GetLevelByTotal(experience) : players.GetInstanceLevelByTotalExp(experience);
	};
	for (int level = levelOf(before) + 1; level <= levelOf(now); level++)
		for (const Award &award : ReadAwardList(levelRewards::Of(level, isMainGame))) {
			Give(award, isMainGame);
			// Where no window lets them fly to their counters.
			if (const int shown = ItemFactory::ItemID2PropID(award.id);
				shown > eP_None && isMainGame != OpenMap::IsMainGame())
				ShopFactory::NotifyUIPropChanged(ePropId(shown), 0, {});
		}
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
