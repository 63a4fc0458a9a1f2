#include "screens/home/FenroTaskFinishScript.h"

#include "board/TileMapEditorManager.h"
#include "config/AwardList.h"
#include "config/PlayerFactory.h"
#include "config/QVAudioSgl.h"
#include "core/GlobalEventManager.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/motion/Animator.h"
#include "engine/motion/SkeletalAnimation.h"
#include "engine/ui/Grid.h"
#include "garden/rules/Search.h"
#include "model/Ledger.h"
#include "model/PlayerSystem.h"
#include "records/gs_progress.h"
#include "screens/home/FenroMainTask.h"
#include "screens/home/FenroTaskItemScript.h"
#include "screens/home/FenroTaskScript.h"
#include "screens/home/RewardCells.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "ui/VornBagItemScript.h"
#include "windows/OrClose.h"
#include "windows/enFuncName.h"

DESCRIBE(FenroTaskFinishScript, OpenTask, mBagItem, mBottomGrid, mBottomItem, mEffectObj, OnBack)

namespace {
constexpr int OrderFood = 2901; // the element for which the tutorial about orders waits
constexpr int NextOrderStep = 9;

// Gives what the game itself counts. Diamonds and items come from the server.
void GiveReward(const QVGame::AchievementItem &row)
{
	BoardCounters &counters = BoardCounters::GetInstance();
	for (const Award &award : ReadAwardList(row.mReward)) {
		if (award.type != GSProto::enAwardType_Prop)
			continue;
		if (award.id == eP_Gold) {
			counters.Add(eP_Gold, award.value);
			counters.Add(eP_GoldLifeEarned, award.value);
		} else if (award.id == eP_Exp) {
			counters.Add(eP_Exp, award.value);
		}
	}
}

bool IsOnBoard(int element)
{
	const Board *board = TheBoard();
	return board && FindOpenOrIsotope(*board, element) != 0;
}
}

namespace {
const Deed celebrate("task done", [](const std::string &task) {
	const auto &row = PlayerFactory::GetInstance().GetAchievementItem(TryReadInt(task).value_or(0));
	if (row) {
		FenroTaskFinishScript::OpenTask(row->mAchievementID);
		GiveReward(*row);
		// Only after GiveReward, so that a new level is celebrated before the next task is announced.
		GlobalEventManager::GetInstance().SetEvent(EVENT_FENRO_ACHIEVEMENT_GET_REWARD_FINISH, row->mAchievementID);
		FenroTaskScript::BringElements(row->mNextTaskId);
	}
	return bool(row);
});
}

void FenroTaskFinishScript::TakeReward(int task)
{
	PlayerSystem::SendAchievementRewardRequest(task, {.deed = &celebrate,
														 .about = ToText(task),
														 .once = "task " + ToText(task),
														 .insists = true,
														 .map = eMM_MainGame});
}

void FenroTaskFinishScript::OpenTask(int task)
{
	LogInfo("TaskFinish:" + std::to_string(task));
	if (IsOnBoard(OrderFood))
		GuideManager::GetInstance().GuideJumpStep(enGuide_GuideMakeOrder, NextOrderStep);
	UIRootCacheManager::OpenTask(enFuncName_FenroTaskFinish, [task] {
		if (Ref<FenroTaskFinishScript> window = UIRootCacheManager::GetFunc<FenroTaskFinishScript>())
			window->Show(task);
	});
}

// Before the window opens, the strip celebrates, and people may have something to say.
void FenroTaskFinishScript::Show(int task)
{
	CancelAllCalls();
	GuideManager::GetInstance().HideOverlay();
	mAchievementItem = PlayerFactory::GetInstance().GetAchievementItem(task);
	mEffectObj->SetActive(false);
	GetObject().Find("Root")->SetActive(false);
	FenroMainTask::FinishTaskAnimation({.iAchievementID = task, .iCurProgress = mAchievementItem->mMaxProgress});
	CallLater<&FenroTaskFinishScript::BeginStory>(2);
}

void FenroTaskFinishScript::BeginStory()
{
	// Bees that come out of the clouds introduce themselves first.
	if (GuidePanelSgl::IsTalking() || UIRootCacheManager::GetInstance().IsWindowOpen())
		return CallLater<&FenroTaskFinishScript::BeginStory>(0.3f);
	OrClose(*this, [this] { TellStory(); });
}

void FenroTaskFinishScript::TellStory()
{
	LogInfo("OnMissionCompleted:" + std::to_string(mAchievementItem->mAchievementID));
	if (mAchievementItem->mNextPlot > 0)
		GuidePanelSgl::PlayRoleDialog(mAchievementItem->mNextPlot, Bind<&FenroTaskFinishScript::EndStory>(this));
	else
		CallLater<&FenroTaskFinishScript::EndStory>(0);
}

void FenroTaskFinishScript::EndStory()
{
	OrClose(*this, [this] { ShowContent(); });
}

void FenroTaskFinishScript::ShowContent()
{
	GuideManager::GetInstance().HideOverlay();
	FenroTaskItemScript::ShowIcon(*mBagItem, *mAchievementItem);
	rewardCells::Show(*mBottomGrid, mBottomItem, mAchievementItem->mReward);
	GetObject().Find("Root")->SetActive(true);
	if (Ref<Animator> animator = GetObject().Get<Animator>())
		animator->Play("TaskFinishOpen");
	mEffectObj->SetActive(true);
	if (Ref<Object> role = GetObject().Find("Root/Role/nvzhubanshen"))
		role->Get<SkeletalAnimation>()->SetAnimation("show01", false);
	CallLater<&FenroTaskFinishScript::Fill>(0.5f);
}

void FenroTaskFinishScript::Fill()
{
	rewardCells::Fly(*mBottomGrid, mAchievementItem->mReward);
	UIRootCacheManager::HasTold(enFuncName_FenroTaskFinish);
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_TASK_COMPLETE);
}

void FenroTaskFinishScript::OnBack()
{
	if (!IsAnyCallPending())
		CloseUI();
}

void FenroTaskFinishScript::CloseUI()
{
	CloseWith("TaskFinishClose");
}

void FenroTaskFinishScript::OnCloseAnimation()
{
	CancelAllCalls();
	FenroUI::OnCloseAnimation();
}
