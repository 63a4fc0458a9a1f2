#include "elements/TimerDisappear.h"

#include "board/PlayerMap.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/Global.h"
#include "core/GlobalEventManager.h"
#include "core/QVAudioSgl.h"
#include "elements/BlockProgress.h"
#include "elements/ElementFactory.h"
#include "engine/Object.h"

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
	if (shown.empty() && row.mShowCountdownBar <= 0)
		return;
	m_CountDowanProsessBar = BlockProgress::AddTo(GetObject());
	m_CountDowanProsessBar->ShowTime(shown.empty() ? BlockProgress::Bar : BlockProgress::Clock);
	m_CountDowanProsessBar->onSpeedUp = Bind<&TimerDisappear::FinishImmediately>(this);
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
	QVAudioSgl::GetInstance().PlayUISoundEffect(old.mSFX_TimeEnd);
	Ref<Object> block = FinishBlock(m_newBlockId);
	PlayCombineEffect(block);
	if (block && old.mPhysicalCost <= 0)
		TileMapEditorManager::instance->Elements()->PlayScaleEffect(*block);
	TileMapEditorManager::playerArchiveAdd(
		ElementFactory::GetInstance().KindItem(m_newBlockId).mElementTimeEndArchiveType);
}

void TimerDisappear::HandleMapClickBlockEvent(int, const Value &block)
{
	if (!m_CountDowanProsessBar || !IsSelf(block))
		return;
	m_CountDowanProsessBar->OnBlockClick();
	AdjustCamera();
}
