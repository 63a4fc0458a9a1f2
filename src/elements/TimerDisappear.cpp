#include "elements/TimerDisappear.h"

#include "board/BlockGains.h"
#include "board/PlayerMap.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/GameManager.h"
#include "core/Global.h"
#include "core/GlobalEventManager.h"
#include "core/QVAudioSgl.h"
#include "elements/BlockProgress.h"
#include "elements/ElementFactory.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "model/ActivityManager.h"
#include "tutorial/GuideManager.h"

DESCRIBE(TimerDisappear)

void TimerDisappear::Init()
{
	const QVGame::ElementItem &row = Row();
	const std::vector<int> change = Global::SplitToIntArray(row.mElementLeftTime, '#');
	const float duration = BuildingTime(change[0]);
	const Cell cell = Self().area.anchor;
	m_newBlockId = change[1];
	m_Progress = TileMapEditorManager::instance->GetMap()->timers.CreateProgress(
		duration, cell.x, cell.y, Progress::TimedDisappear);

	const std::vector<int> shown = Global::SplitToIntArray(row.mElementShowLeftTime, '#');
	const bool isLonger = shown.size() == 2 && row.mHumanCost > 0;
	m_ShowExistTimer = isLonger ? BuildingTime(shown[0]) - duration : 0;
	m_ShowExistTimerTotal = isLonger ? BuildingTime(shown[1]) : duration;
	if (!shown.empty() || row.mShowCountdownBar > 0)
		InitCountDownBar(!shown.empty());
}

// A work that keeps a worker busy shows its clock all the time, any other one when it is tapped.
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
	Listen(EVENT_MAP_TOUCH_BLOCK, Bind<&TimerDisappear::HandleTouchElement>(this));
}

void TimerDisappear::OnFrame()
{
	if (!m_Progress || IsDragged())
		return;
	if (m_CountDowanProsessBar)
		m_CountDowanProsessBar->SetDisplay(m_Progress->LeftTime() + m_ShowExistTimer, m_ShowExistTimerTotal);
	if (m_Progress->IsEnd())
		Finish();
}

void TimerDisappear::Finish()
{
	const QVGame::ElementItem &old = Row();
	GlobalEventManager::GetInstance().SetEvent(EVENT_UI_ORDERSHOP_REFRESH, ElementId());
	if (old.mActivityAward > 0 && GameManager::QueryActivityState(eAT_Build))
		LogWarning("the building activity cannot count element " + std::to_string(old.mBlockID) + " yet");
	QVAudioSgl::GetInstance().PlayUISoundEffect(old.mSFX_TimeEnd);
	const Ref<Object> block = FinishBlock(m_newBlockId);
	PlayCombineEffect(block);
	if (block && old.mPhysicalCost <= 0)
		TileMapEditorManager::instance->Elements()->PlayScaleEffect(*block);
	const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(m_newBlockId);
	TileMapEditorManager::playerArchiveAdd(row.mElementTimeEndArchiveType);
	BuildFinishExtraAward(row.mBuiltAdd);
	GuideManager::GetInstance().GuideJumpStep(enGuide_GuideCleanUpPools, 2);
	GuideManager::GetInstance().GuideJumpStep(enGuide_GuideCleanUpPools2, 1);
}

// What was there before comes back, and the worker is free.
void TimerDisappear::Cancel()
{
	PlayCombineEffect(ReplaceBlock(Row().mPreBlockId));
}

void TimerDisappear::HandleMapClickBlockEvent(int, const Value &block)
{
	if (!m_CountDowanProsessBar || !m_CountDowanProsessBar->onSpeedUp)
		return;
	if (!IsSelf(block))
		return m_CountDowanProsessBar->HideAction();
	if (Row().mHumanCost > 0)
		m_CountDowanProsessBar->AskForSpeedUp();
	else
		ShowPanel();
	AdjustCamera();
}

void TimerDisappear::ShowPanel()
{
	m_CountDowanProsessBar->ShowAction({.title = TextOf(Row().mBlockName),
		.button = TextOf(Row().mActionLockDes),
		.seconds = m_Progress->LeftTime(),
		.start = Bind<&BlockProgress::AskForSpeedUp>(m_CountDowanProsessBar.Get())});
}

void TimerDisappear::HandleTouchElement(int, const Value &block)
{
	if (block.IsNone())
		m_CountDowanProsessBar->HideAction();
}
