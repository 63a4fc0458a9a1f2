// The part of ShopFactory that gives things to the player, and takes them.

#include "config/MaterialPrice.h"
#include "core/GlobalEventManager.h"
#include "garden/BoardCounters.h"
#include "model/Ledger.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"

using namespace GSProto;

namespace {
// Returns the counter that an award goes to, whether it comes as a counter or as the item that stands for it.
ePropId CounterOf(const AwardUnit &award)
{
	for (const Currency &currency : Currency::All()) {
		const bool isProp = award.iType == enAwardType_Prop;
		const bool isItem = award.iType == enAwardType_Item;
		if (isProp && currency.otherAward != 0 && currency.otherAward == award.iId)
			return currency.counter;
		if (currency.Has(Currency::ByAward) &&
			((isProp && currency.counter == award.iId) || (isItem && currency.item == award.iId)))
			return currency.counter;
	}
	return eP_None;
}

void TellCounter(ePropId type, Vec3 pos, int current, int change, bool isUI)
{
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_UI_PROPERTY_REFRESH, EventArgs_UIPropertyRefresh{type, pos, current, change, isUI});
}
}

ePropId ShopFactory::AddToCounter(const AwardUnit &award, bool isOwed)
{
	BoardCounters &counters = BoardCounters::GetInstance();
	const ePropId counter = CounterOf(award);
	if (counter == eP_Diamond)
		ShopSystem::SendChangeDiamondRequest(award.iVal, isOwed);
	else if (award.iType == enAwardType_Prop && award.iId == enPropId_CostIron)
		BoardCounters::AddEnergy(award.iVal);
	else if (counter != eP_None)
		counters.Add(counter, award.iVal);
	if (counter == eP_Gold)
		counters.Add(eP_GoldLifeEarned, award.iVal);
	return counter;
}

bool ShopFactory::AddResource(const std::vector<AwardUnit> &awardUnitList, Vec3 pos, bool isOwed)
{
	bool hasAdded = false;
	std::vector<AwardUnit> elements; // they share one bubble
	for (const AwardUnit &award : awardUnitList) {
		if (award.iType == enAwardType_Element) {
			if (!bringElements || !bringElements(award.iId, award.iVal, pos))
				elements.push_back(award);
		} else if (const ePropId counter = AddToCounter(award, isOwed); counter != eP_None) {
			NotifyUIPropChanged(counter, award.iVal, pos);
		} else {
			continue;
		}
		hasAdded = true;
	}
	if (!elements.empty() && (!floatElements || !floatElements(elements)))
		Ledger::GiveLater(elements, pos);
	return hasAdded;
}

void ShopFactory::RemoveResource(const std::vector<AwardUnit> &awardUnitList, Handler<bool> removeResourceEvent)
{
	// Without a listener, the ledger would cancel this deal, as nobody would get anything for the price.
	if (!removeResourceEvent)
		removeResourceEvent = [](bool) {};
	Ledger::Begin({.price = awardUnitList, .onEnd = std::move(removeResourceEvent)});
}

int ShopFactory::DiamondsForGold(int gold)
{
	return DiamondsFor({{.iType = enAwardType_Prop, .iId = enPropId_Gold, .iVal = gold}});
}

void ShopFactory::NotifyUIPropChanged(ePropId type, int value, Vec3 pos)
{
	TellCounter(type, pos, value, 0, true);
}

void ShopFactory::NotifyUIPropChangedByCampsite(ePropId type, int value, Vec3 pos)
{
	TellCounter(type, pos, 0, value, false);
}
