#include "elements/OrderDeals.h"

#include "board/TileMapEditorManager.h"
#include "board/rules/Search.h"
#include "config/AwardList.h"
#include "core/GlobalEventManager.h"
#include "core/QVAudioSgl.h"
#include "elements/ElementFactory.h"
#include "elements/OpenOrderMenuAfterClick.h"
#include "engine/Text.h"
#include "model/Ledger.h"

namespace {
RecordRef<QVGame::ElementProduceItem> OrderOf(const std::string &about)
{
	return ElementFactory::GetInstance().ElementProduceItem(TryReadInt(about).value_or(0));
}

template <class Args>
bool Tell(int event, int building, const Args &args)
{
	if (!FindOpen(*TileMapEditorManager::instance->GetBoard(), building))
		return false;
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SetEvent(event, args);
	events.SetEvent(EVENT_UI_ORDERSHOP_REFRESH);
	return true;
}

const Deed begin("begin order", [](const std::string &about) {
	const auto order = OrderOf(about);
	return order && Tell(EVENT_START_ORDER, order->mElementProducer,
						EventArgs_StartOrder{order->mElementProducer, order->mCookingElement});
});

// It may have become ready by itself; then it cost nothing.
const Deed speedUp("speed up order", [](const std::string &about) {
	const auto order = OrderOf(about);
	if (!order || !Tell(EVENT_FINISH_ORDER_IMMEDIATELY, order->mCookingElement,
					  EventArgs_FinishOrderImmediately{order->mCookingElement}))
		return false;
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_SPEED_UP);
	return true;
});

Deal::Awards Diamonds(int count)
{
	return {{.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Diamond, .iVal = count}};
}
}

void BeginOrder(int order, int diamonds, std::string_view materials)
{
	Deal::Awards price = Diamonds(diamonds);
	for (const Award &material : ReadAwardList(materials))
		price.push_back({.iType = material.type, .iId = material.id, .iVal = material.value});
	const std::string about = ToText(order);
	Ledger::Begin({.price = price, .deed = &begin, .about = about, .once = "order " + about, .map = eMM_MainGame});
}

void SpeedUpOrder(int order, int diamonds)
{
	const std::string about = ToText(order);
	Ledger::Begin({.price = Diamonds(diamonds),
		.deed = &speedUp,
		.about = about,
		.once = "speed up " + about,
		.map = eMM_MainGame});
}
