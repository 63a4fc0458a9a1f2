#include "elements/TimerOutputClickable.h"

#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "elements/CustomerOrders.h"
#include "engine/World.h"
#include "engine/ui/WidgetTouch.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/PlayerMap.h"
#include "garden/TaskReports.h"
#include "model/ActivityManager.h"

DESCRIBE(TimerOutputClickable)

namespace {
constexpr int GoodsAreReady = 1; // what EVENT_ORDER_STATE_REFRESH carries

// Whether the producer gives healing and no elements: the table then has "1#1".
bool GivesHealing(const QVGame::ElementItem &row)
{
	const std::vector<int> mount = Global::SplitToIntArray(row.mMountId, '#');
	return mount.size() == 2 && mount[0] == 1 && mount[1] > 0;
}
}

void TimerOutputClickable::Init()
{
	Listen({EVENT_CLICK_BLOCK_CONFIRM_OK, Bind<&TimerOutputClickable::HandleClickBlockConfirmOkEvent>(this)});
	Listen({EVENT_NOTIFY_BLOCK_CHANGE, Bind<&TimerOutputClickable::HandleChangeBlockIdEvent>(this)});
	if (Row().mActivityAward > 0)
		BearMark("ChestActivityIcon", &ActivityManager::IsChestActivityTime);
	const float interval = Row().mElementClickGetInterval * 0.001f;
	if (interval > 1)
		m_Progress = CountDown(interval, Progress::TimedProducer);
	else
		OnTriggerTimer();
}

void TimerOutputClickable::OnTriggerTimer()
{
	const QVGame::ElementItem &row = Row();
	mOutput = GetObject().Add<OutputElementOnClick>();
	mOutput->Init(GivesHealing(row) ? eOCT_HealthPoint : eOCT_Block, row.mElementClickGet);
	if (ElementFactory::GetInstance().isElementShopID(ElementId()))
		GlobalEventManager::GetInstance().SetEvent(EVENT_ORDER_STATE_REFRESH, GoodsAreReady);
}

void TimerOutputClickable::OnFrame()
{
	if (!m_Progress && !mOutput)
		return;
	const bool isDragged = IsDragged();
	if (m_Hint)
		m_Hint->SetActive(!isDragged);
	if (!mOutput && !isDragged && m_Progress->IsEnd())
		OnTriggerTimer();
	if (mOutput && !m_Hint)
		ShowHint();
}

void TimerOutputClickable::ShowHint()
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	if (mOutput->Type() != eOCT_Block || AsksFirst() || elements.isOrderElement(ElementId()))
		return;
	m_HintBlockId = mOutput->GetCurrentOutputBlockId();
	CreateHint(m_HintBlockId, elements.isElementShopID(ElementId()) ? eOM_Hook : eHT_Normal);
}

// Once a part of the content is out, there is nothing to ask.
bool TimerOutputClickable::AsksFirst() const
{
	return Row().mShowConfirmMenu > 0 && !mOutput->IsBegun();
}

bool TimerOutputClickable::OnClickTrigger()
{
	if (!mOutput)
		return false;
	if (!AsksFirst())
		return HandOut();
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_CLICK_BLOCK_CONFIRM, EventArgs_ClickBlockConfirm{GetObject(), mOutput->ProbableOutputBlockId()});
	return false;
}

void TimerOutputClickable::HandleClickBlockConfirmOkEvent(const Ref<Object> &block)
{
	if (IsSelf(block) && mOutput && HandOut())
		TriggerAfterClick();
}

// A change on the board, such as a new shop, may change which element comes next.
void TimerOutputClickable::HandleChangeBlockIdEvent()
{
	if (mOutput && m_Hint && mOutput->GetCurrentOutputBlockId() != m_HintBlockId)
		RemoveHint();
}

// Gives the player what lies ready, as far as there is room. Returns true when nothing is left inside.
bool TimerOutputClickable::HandOut()
{
	PlayCombineEffect(GetObject());
	RemoveHint(); // the bubble comes again with what is left
	if (!mOutput->OutputElement())
		return false;
	WidgetTouch::AskAnew(); // a second click must not begin the next work here
	DestroyNow(Ref<Component>(mOutput));
	mOutput = nullptr;
	TileMapEditorManager::instance->GetMap()->timers.RemoveProgress(m_Progress);
	const QVGame::ElementItem &row = Row();
	if (ElementFactory::GetInstance().isElementShopID(ElementId())) {
		CustomerOrders::DeleteOrder(ElementId());
		BoardCounters::GetInstance().Add(eP_OrderMadeCount, 1);
	}
	ReportDayTask(row.mClickGetDayTaskType);
	TaskReports::playerArchiveAdd(row.mClickGetArchiveType);
	QVAudioSgl::GetInstance().PlayUISoundEffect(row.mSFX_Output);
	return true;
}
