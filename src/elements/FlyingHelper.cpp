#include "elements/FlyingHelper.h"

#include "board/BlockProgress.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/QVAudioSgl.h"
#include "elements/FreeLayer.h"
#include "elements/ManualAction.h"
#include "elements/ReduceProgressTime.h"
#include "elements/TimerDisappear.h"
#include "engine/Time.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/rules/ElementId.h"

#include <algorithm>

DESCRIBE(FlyingHelper, RedManFlyTarget, PreRedManReachTagertHandle, RedManReachTagertHandle)

namespace {
constexpr float FlightTime = 0.35f;
constexpr float CountdownTime = 1;

void Play(const std::string &sound)
{
	QVAudioSgl::GetInstance().PlayUISoundEffect(sound);
}
}

bool FlyingHelper::CreateRedManFly(Object &helper, Object &work)
{
	return Create(eAI_RedManFly, helper.Get<ReduceProgressTime>()->GetLogicBlockId(), helper, work, FlightTime);
}

bool FlyingHelper::IsBlockInAcceleratePairs(const Object &work)
{
	return std::ranges::any_of(FreeLayer::GetInstance().GetObject().GetAllBelow<FlyingHelper>(),
		[&](const Ref<FlyingHelper> &helper) { return helper->m_ActionTarget.Get() == &work; });
}

void FlyingHelper::PreRedManReachTagertHandle()
{
	const Ref<TileMapEdit> elements = TileMapEditorManager::instance->Elements();
	const Cell cell =
		boardView::CellAt(TileMapEditorManager::instance->GetBoard()->GetLand(), GetObject().LocalPosition());
	if (!m_ActionTarget || elements->GetBlockEx(cell) != m_ActionTarget)
		return;
	const int seconds = elementId::CountOf(m_BlockId);
	const Ref<ManualAction> action = m_ActionTarget->Get<ManualAction>();
	const Ref<TimerDisappear> timer = m_ActionTarget->Get<TimerDisappear>();
	if (action) {
		m_ActionTargetTimeFrom = action->UseHumanTimeCost();
		Play(ElementFactory::GetInstance().GetBeActionTargetSFX(
			TileMapEdit::GetBlockId(*m_ActionTarget), OpenMap::m_ActivityBlockSkinId));
	} else if (timer) {
		m_ActionTargetTimeFrom = timer->LeftTime();
		m_ActionTargetTimeTo = std::max(0.0f, timer->LeftTime() - seconds);
		timer->ShowHelp(*this);
	} else {
		return;
	}
	Play(ElementFactory::GetInstance().KindItem(m_BlockId).mSFX_Devour);
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_WORKER_TIME);
	m_ActionTargetProgress = m_ActionTarget->GetBelow<BlockProgress>();
	if (m_ActionTargetProgress)
		m_ActionTargetProgress->ShowTime(BlockProgress::Clock);
	for (const Ref<Object> &part : GetObject().Children())
		part->SetActive(false);
}

BehaviourStatus FlyingHelper::RedManReachTagertHandle()
{
	mTime += Time::Delta();
	if (m_ActionTarget && m_ActionTargetTimeFrom > 0 && mTime <= CountdownTime) {
		if (m_ActionTargetProgress)
			m_ActionTargetProgress->SetDisplay(
				glm::mix(m_ActionTargetTimeFrom, m_ActionTargetTimeTo, mTime / CountdownTime), m_ActionTargetTimeFrom);
		return BehaviourStatus::Running;
	}
	if (!m_OriginalBlock)
		return BehaviourStatus::Success;
	LeaveBoard();
	const Ref<ManualAction> action = m_ActionTarget ? m_ActionTarget->Get<ManualAction>() : nullptr;
	const Ref<TimerDisappear> timer = m_ActionTarget ? m_ActionTarget->Get<TimerDisappear>() : nullptr;
	if (action)
		action->OnAccelerate(m_BlockId);
	else if (timer)
		timer->OnAccelerate(m_BlockId);
	else
		PutBack();
	return BehaviourStatus::Success;
}
