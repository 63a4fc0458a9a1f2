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

namespace {
constexpr int FasterBuilding = 4; // what the board may offer
}

void TimerDisappear::Init()
{
	const QVGame::ElementItem &row = Row();
	const std::vector<int> change = Global::SplitToIntArray(row.mElementLeftTime, '#');
	const float pace = TileMapEditorManager::s_GenerateCurrentSpecialActivity == FasterBuilding ? 0.8f : 1;
	const float duration = int(change[0] * pace) * 0.001f;
	const Cell cell = Self().area.anchor;
	m_newBlockId = change[1];
	m_Progress = TileMapEditorManager::instance->GetMap()->timers.CreateProgress(
		duration, cell.x, cell.y, Progress::TimedDisappear);

	const std::vector<int> shown = Global::SplitToIntArray(row.mElementShowLeftTime, '#');
	const bool isLonger = shown.size() == 2 && row.mHumanCost > 0;
	m_ShowExistTimer = isLonger ? shown[0] * pace * 0.001f - duration : 0;
	m_ShowExistTimerTotal = isLonger ? shown[1] * pace * 0.001f : duration;
	if (!shown.empty())
		m_CountDowanProsessBar = BlockProgress::AddTo(GetObject(), BlockProgress::Clock);
	else if (row.mShowCountdownBar > 0)
		m_CountDowanProsessBar = BlockProgress::AddTo(GetObject(), BlockProgress::Bar);
	if (m_CountDowanProsessBar)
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
	if (!m_CountDowanProsessBar || block.AsRef<Object>().Get() != &GetObject())
		return;
	m_CountDowanProsessBar->OnBlockClick();
	AdjustCamera();
}
