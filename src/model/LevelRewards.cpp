#include "model/LevelRewards.h"

#include "config/AwardList.h"
#include "config/PlayerFactory.h"
#include "config/WelfareFactory.h"
#include "garden/CounterGains.h"
#include "model/ActivityTrack.h"
#include "model/Ledger.h"
#include "model/ShopFactory.h"

namespace {
void PayLevels(bool isMainGame, int before, int now)
{
	const PlayerFactory &players = PlayerFactory::GetInstance();
	const auto levelOf = [&](int experience) {
		return isMainGame ? players.GetLevelByTotal(experience) : players.GetInstanceLevelByTotalExp(experience);
	};
	(*levelRewards::unseen)[isMainGame] += levelOf(now) - levelOf(before);
	for (int level = levelOf(before) + 1; level <= levelOf(now); level++)
		for (const GSProto::AwardUnit &award : ReadAwardUnits(levelRewards::Of(level, isMainGame)))
			ShopFactory::AddToCounter(award);
}

void PaySteps(int activity, int before, int now)
{
	const ePropId energy = WelfareFactory::CheckIsMapActivity(activity) ? eP_ActivityInstanceEnergy : eP_Energy;
	for (int steps = StepsBetween(activity, before, now); steps > 0; steps--)
		if (IsFestivalDone(activity))
			Ledger::GiveDiamonds(StepBonus);
		else
			BoardCounters::GetInstance().Add(energy, StepBonus);
}

void OnRise(ePropId gained, int before, int now)
{
	if (gained == eP_Exp || gained == eP_InstanceExp)
		PayLevels(gained == eP_Exp, before, now);
	else if (const int activity = ActivityOf(gained); activity > 0)
		PaySteps(activity, before, now);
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
