#include "tutorial/WorkerFigures.h"

#include "board/BoardHints.h"
#include "board/BoardWorkers.h"
#include "board/TileMapEdit.h"
#include "core/GlobalEventManager.h"
#include "elements/TimerDisappear.h"
#include "engine/Object.h"
#include "model/PlayInfoData.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "windows/HomeScreen.h"
#include "windows/enFuncName.h"

DESCRIBE(WorkerFigures)

namespace {
constexpr int WelcomeTalk = 5;
constexpr float TimeToGather = 1.4f; // several appear together, and the land around them opens to its end
constexpr float TimeToArrive = 2;
constexpr float NextLook = 0.1f; // the hand of somebody who plays on rests only for moments
}

void WorkerFigures::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GUIDE_WORKER_APPEAR, Bind<&WorkerFigures::HandleWorkerAppearEvent>(this));
}

void WorkerFigures::HandleWorkerAppearEvent(const Ref<Object> &figure)
{
	if (figure)
		m_unlockedWorker.push_back(figure);
	if (!mHeldTasks)
		mHeldTasks.emplace();
	if (!IsCallPending<&WorkerFigures::PlayUnlockWorkerDialog>())
		CallLater<&WorkerFigures::PlayUnlockWorkerDialog>(TimeToGather);
}

// The praise for opening the land waits for this talk.
void WorkerFigures::PlayUnlockWorkerDialog()
{
	if (!GuidePanelSgl::MayTalk())
		return CallLater<&WorkerFigures::PlayUnlockWorkerDialog>(NextLook);
	std::erase(m_unlockedWorker, nullptr); // their map may have closed
	if (!m_unlockedWorker.empty())
		GuidePanelSgl::PlayRoleDialog(WelcomeTalk, Bind<&WorkerFigures::UnlockWorkers>(this));
	mHeldTasks.reset();
}

// Bees that the player has tapped meanwhile are at work already.
void WorkerFigures::UnlockWorkers()
{
	for (const Ref<Object> &figure : std::exchange(m_unlockedWorker, {}))
		if (figure)
			GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_CLICK_BLOCK, figure);
	CancelCalls<&WorkerFigures::CheckGuideOpenCloud>();
	CallLater<&WorkerFigures::CheckGuideOpenCloud>(TimeToArrive);
}

void WorkerFigures::CheckGuideOpenCloud()
{
	GuideManager::GuideStepFinish(enGuide_GuideOpenCloud, 4);
	homeScreen::AnnounceWorkerTasks();
}
