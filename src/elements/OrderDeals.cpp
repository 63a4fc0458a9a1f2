#include "elements/OrderDeals.h"

#include "board/TileMapEditorManager.h"
#include "config/AwardList.h"
#include "config/ItemFactory.h"
#include "config/MaterialPrice.h"
#include "config/QVAudioSgl.h"
#include "core/GlobalEventManager.h"
#include "elements/OpenOrderMenuAfterClick.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "garden/WeightedGroups.h"
#include "garden/rules/Search.h"
#include "model/BagSystem.h"
#include "model/OwnPlayer.h"

#include <algorithm>

namespace {
RecordRef<QVGame::ElementProduceItem> OrderOf(const std::string &about)
{
	return ElementFactory::GetInstance().ElementProduceItem(TryReadInt(about).value_or(0));
}

template <class Args>
bool TellProducer(GlobalEventDef<Args> event, int building, const Args &args)
{
	if (!FindOpen(*TileMapEditorManager::instance->GetBoard(), building))
		return false;
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SetEvent(event, args);
	events.SetEvent(EVENT_UI_ORDERSHOP_REFRESH, 0);
	return true;
}

const Deed begin("begin order", [](const std::string &about) {
	const auto order = OrderOf(about);
	return order && TellProducer(EVENT_START_ORDER, order->mElementProducer,
						EventArgs_StartOrder{order->mElementProducer, order->mCookingElement});
});

// Returns false when the order has become ready by itself meanwhile: then the diamonds come back.
const Deed speedUp("speed up order", [](const std::string &about) {
	const auto order = OrderOf(about);
	if (!order || !TellProducer(EVENT_FINISH_ORDER_IMMEDIATELY, order->mCookingElement,
					  EventArgs_FinishOrderImmediately{order->mCookingElement}))
		return false;
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_SPEED_UP);
	return true;
});
}

OrderCost CostOf(const QVGame::ElementProduceItem &order)
{
	const Ref<BagSystem> bag = OwnSystem<BagSystem>();
	OrderCost cost;
	for (GSProto::AwardUnit material : ItemFactory::GetInstance().CSVStringToAwardUnitList(order.mNeedMaterial)) {
		const int missing = std::max(0, material.iVal - (bag ? bag->GetSameItemCount(material.iId) : 0));
		material.iVal -= missing;
		if (material.iVal > 0)
			cost.given.push_back(material);
		material.iVal = missing;
		if (missing > 0)
			cost.missing.push_back(material);
	}
	cost.diamonds = DiamondsFor(cost.missing);
	return cost;
}

Deal::Awards PayOf(int goods)
{
	const std::vector<WeightedGroup> groups =
		ReadWeightedGroups(ElementFactory::GetInstance().KindItem(goods).mElementClickGet);
	Deal::Awards pay;
	for (int element : groups.empty() ? std::vector<int>() : groups[0].elements) {
		const auto kind = std::ranges::find(pay, element, &GSProto::AwardUnit::iId);
		if (kind == pay.end())
			pay.push_back({.iType = GSProto::enAwardType_Element, .iId = element, .iVal = 1});
		else
			kind->iVal++;
	}
	return pay;
}

void BeginOrder(int order, const OrderCost &cost)
{
	Deal::Awards price = {Diamonds(cost.diamonds)};
	price.insert(price.end(), cost.given.begin(), cost.given.end());
	const std::string about = ToText(order);
	Ledger::Begin({.price = price, .deed = &begin, .about = about, .once = "order " + about, .map = eMM_MainGame});
}

void SpeedUpOrder(int order, int diamonds)
{
	const std::string about = ToText(order);
	Ledger::Begin({.price = {Diamonds(diamonds)},
		.deed = &speedUp,
		.about = about,
		.once = "speed up " + about,
		.map = eMM_MainGame});
}
