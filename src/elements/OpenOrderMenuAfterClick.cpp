#include "elements/OpenOrderMenuAfterClick.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "elements/CustomerOrders.h"
#include "elements/TimerDisappear.h"
#include "engine/Object.h"
#include "garden/rules/Search.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

DESCRIBE(OpenOrderMenuAfterClick)

namespace {
constexpr int OrderBegun = 3, MaterialsChanged = 2; // what EVENT_ORDER_STATE_REFRESH carries

float SecondsLeft(const Object &block)
{
	const Ref<TimerDisappear> work = block.Get<TimerDisappear>();
	return work ? work->LeftTime() : 0;
}
}

void OpenOrderMenuAfterClick::Init(int type)
{
	m_OrderMenuType = type;
	Listen({EVENT_START_ORDER, Bind<&OpenOrderMenuAfterClick::HandleStartOrderEvent>(this)});
	Listen({EVENT_FINISH_ORDER_IMMEDIATELY, Bind<&OpenOrderMenuAfterClick::HandleFinishOrderImmediatelyEvent>(this)});
	Listen({EVENT_SHOP_REFRESH, Bind<&OpenOrderMenuAfterClick::HandleShopRefreshEvent>(this)});
	ShowOrder();
}

bool OpenOrderMenuAfterClick::AnswersTap() const
{
	return CustomerOrders::CustomerOrderElements(ElementId()) >= 0;
}

float OpenOrderMenuAfterClick::ProgressLeftTime() const
{
	return SecondsLeft(GetObject());
}

void OpenOrderMenuAfterClick::ShowOrder()
{
	m_OrderBlockID = CustomerOrders::CustomerOrderElements(ElementId());
	CreateHint(m_OrderBlockID, m_OrderMenuType == Cooking ? eOM_Waiting : eOM_ExclamationMark);
}

bool OpenOrderMenuAfterClick::OnClickTrigger()
{
	m_OrderBlockID = CustomerOrders::CustomerOrderElements(ElementId());
	if (m_OrderBlockID >= 0)
		OpenWindow(
			enFuncName_FenroOrder, {m_OrderBlockID, ElementId(), m_OrderMenuType == Cooking ? ProgressLeftTime() : 0});
	return false;
}

bool OpenOrderMenuAfterClick::IsMeant(int element) const
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	return element == ElementId() && FindOpen(*manager->GetBoard(), element) == TileMapEdit::PieceOf(GetObject());
}

void OpenOrderMenuAfterClick::HandleStartOrderEvent(const EventArgs_StartOrder &start)
{
	if (start.blockId_new <= 0 || !IsMeant(start.blockId))
		return;
	const int order = m_OrderBlockID, element = start.blockId_new;
	if (const Ref<Object> block = FinishBlock(element))
		OpenWindow(enFuncName_FenroOrder, {order, element, SecondsLeft(*block)});
	GlobalEventManager::GetInstance().SetEvent(EVENT_ORDER_STATE_REFRESH, OrderBegun);
}

void OpenOrderMenuAfterClick::HandleFinishOrderImmediatelyEvent(const EventArgs_FinishOrderImmediately &finish)
{
	if (!IsMeant(finish.blockId))
		return;
	if (const Ref<TimerDisappear> work = GetObject().Get<TimerDisappear>())
		work->FinishImmediately();
}

void OpenOrderMenuAfterClick::HandleShopRefreshEvent()
{
	if (m_OrderMenuType != Waiting)
		return;
	ShowOrder();
	GlobalEventManager::GetInstance().SetEvent(EVENT_ORDER_STATE_REFRESH, MaterialsChanged);
}
