#include "elements/TimerDisappear.h"

#include "board/BlockPanel.h"
#include "board/BlockProgress.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "elements/FlyingHelper.h"
#include "elements/ReduceProgressTime.h"
#include "engine/Object.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"
#include "model/ElementNames.h"
#include "ui/TileMapSampleTipsSgl.h"

DESCRIBE(TimerDisappear)

namespace {
constexpr int NoHelperText = 908;
}

void TimerDisappear::Init()
{
	const QVGame::ElementItem &row = Row();
	const std::vector<int> change = Global::SplitToIntArray(row.mElementLeftTime, '#');
	const float duration = BuildingTime(change[0]);
	m_newBlockId = change[1];
	m_Progress = CountDown(duration, Progress::TimedDisappear);

	const std::vector<int> shown = Global::SplitToIntArray(row.mElementShowLeftTime, '#');
	const bool isLonger = shown.size() == 2 && row.mHumanCost > 0;
	m_ShowExistTimer = isLonger ? BuildingTime(shown[0]) - duration : 0;
	m_ShowExistTimerTotal = isLonger ? BuildingTime(shown[1]) : duration;
	if (!shown.empty() || row.mShowCountdownBar > 0)
		InitCountDownBar(!shown.empty());
}

// A job that keeps a worker busy shows its clock all the time, any other one when it is tapped.
void TimerDisappear::InitCountDownBar(bool isClock)
{
	m_CountDowanProsessBar = BlockProgress::AddTo(GetObject());
	if (!isClock)
		return m_CountDowanProsessBar->ShowTime(BlockProgress::Bar);
	if (Row().mHumanCost > 0)
		m_CountDowanProsessBar->ShowTime(BlockProgress::Clock);
	m_CountDowanProsessBar->onSpeedUp = Bind<&TimerDisappear::FinishImmediately>(this);
	m_CountDowanProsessBar->onReduceTime = Bind<&TimerDisappear::ReduceTime>(this);
	if (Row().mPreBlockId > 0)
		m_CountDowanProsessBar->onCancel = Bind<&TimerDisappear::Cancel>(this);
	Listen({EVENT_MAP_TOUCH_BLOCK, Bind<&TimerDisappear::HandleTouchElement>(this)});
}

void TimerDisappear::OnFrame()
{
	if (!m_Progress || IsDragged())
		return;
	if (m_CountDowanProsessBar && !mHelper)
		m_CountDowanProsessBar->SetDisplay(m_Progress->LeftTime() + m_ShowExistTimer, m_ShowExistTimerTotal);
	if (m_Progress->IsEnd())
		Finish();
}

void TimerDisappear::Finish()
{
	const int element = ElementId();
	EndWork(Row(), m_newBlockId);
	GlobalEventManager::GetInstance().SetEvent(EVENT_UI_ORDERSHOP_REFRESH, element); // last: listeners read the board
}

// Turns the block back into what it was before the work, and so frees the worker.
void TimerDisappear::Cancel()
{
	PlayCombineEffect(ReplaceBlock(Row().mPreBlockId));
}

bool TimerDisappear::AnswersTap() const
{
	return m_CountDowanProsessBar && m_CountDowanProsessBar->onSpeedUp;
}

void TimerDisappear::HandleMapClickBlockEvent(const Ref<Object> &block)
{
	if (!AnswersTap())
		return;
	if (!IsSelf(block))
		return m_CountDowanProsessBar->Panel().Hide();
	if (Row().mHumanCost > 0)
		m_CountDowanProsessBar->AskForSpeedUp();
	else if (ElementFactory::GetInstance().ParkRewardsItem(elementId::KindOf(ElementId())))
		m_CountDowanProsessBar->ShowLevel(ElementId());
	else
		ShowPanel();
	AdjustCamera();
}

// Shows the panel, with the steps of the work that has led to this element.
void TimerDisappear::ShowPanel()
{
	const int work = Row().mPreBlockId > 0 ? Row().mPreBlockId : ElementId();
	m_CountDowanProsessBar->Panel().Show({.title = ElementNameLocID(Row().mBlockName),
		.button = ElementNameLocID(Row().mActionLockDes),
		.seconds = m_Progress->LeftTime(),
		.steps = WorkSteps::Read(ElementFactory::GetInstance().KindItem(work).mActionParam),
		.start = Bind<&BlockProgress::AskForSpeedUp>(m_CountDowanProsessBar.Get())});
}

void TimerDisappear::HandleTouchElement(const Ref<Object> &block)
{
	if (!block)
		m_CountDowanProsessBar->Panel().Hide();
}

// A helper can shorten only work that has cost no energy, and not its last half minute, which is free.
bool TimerDisappear::CheckCanUseRedMan() const
{
	const QVGame::ElementItem &before = ElementFactory::GetInstance().KindItem(Row().mPreBlockId);
	return before.mHumanCost > 0 && before.mPhysicalCost <= 0 && m_Progress->LeftTime() > BlockProgress::FreeTime;
}

bool TimerDisappear::TakeBlock(Object &dropped)
{
	if (!dropped.Get<ReduceProgressTime>() || FlyingHelper::IsBlockInAcceleratePairs(GetObject()))
		return false;
	if (CheckCanUseRedMan())
		return FlyingHelper::CreateRedManFly(dropped, GetObject());
	TileMapSampleTipsSgl::Open(TextOf(NoHelperText));
	return false;
}

void TimerDisappear::ShowHelp(FlyingHelper &helper)
{
	mHelper = helper;
}

void TimerDisappear::OnAccelerate(int redManId)
{
	const int left = int(LeftTime());
	ReduceProgressTime::ComeBack(redManId, left, Self().area.anchor);
	ReduceTime(elementId::CountOf(redManId));
}
