#include "screens/home/FenroTaskScript.h"

#include "config/PlayerFactory.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "garden/OpenMap.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/PlayerSystem.h"
#include "records/gs_progress.h"
#include "screens/home/FenroMainTask.h"
#include "screens/home/FenroTaskItemScript.h"
#include "screens/home/UILogin.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "ui/TraMoveTween.h"
#include "ui/VornBagItemScript.h"
#include "windows/OrClose.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(
	FenroTaskScript, OpenTask, mItems, mBagItems, mLabelNums, mLabelNames, mMoveItems, mMoveParents, mBg, mRoot, OnBack)

namespace {
// How the window looks for one task and for two.
struct TaskLayout {
	float height;
	float frame, content; // how high its frame and its content stand
};
constexpr TaskLayout layouts[] = {{346, 23, 22}, {547, 83, 82}};
constexpr float NextSlot = -203;

const RecordRef<QVGame::AchievementItem> &TaskRow(int task)
{
	return PlayerFactory::GetInstance().GetAchievementItem(task);
}

std::vector<int> KnownTasks(const std::string &tasks)
{
	std::vector<int> ids = Global::SplitToIntArray(tasks, '#');
	std::erase_if(ids, [](int id) { return !TaskRow(id); });
	return ids;
}

// The player's progress with a task; below 0 until he has it.
int StateOfTask(int task)
{
	const Ref<FenroMainTask> strip = FenroMainTask::GetInstanceWithoutCreate();
	return strip ? strip->GetTaskProgress(task) : -1;
}

bool IsHeld(int task)
{
	return StateOfTask(task) >= 0;
}

// Whether a task is done already: then it is not announced, only celebrated.
bool IsReached(int task)
{
	return StateOfTask(task) >= TaskRow(task)->mMaxProgress;
}

const Deed bringElements("elements for new tasks", [](const std::string &tasks) {
	FenroTaskScript::BringElements(tasks);
	return true;
});
}

void FenroTaskScript::OpenTask(const std::string &tasks, bool clientCreate)
{
	std::vector<int> ids = KnownTasks(tasks);
	if (clientCreate)
		std::erase_if(ids, &IsHeld);
	if (ids.empty() || !OpenMap::IsMainGame())
		return;
	LogInfo("TaskStart:" + tasks);
	if (clientCreate)
		CreateTask(tasks);
	constexpr std::size_t Room = 2; // one window announces two tasks
	for (std::size_t i = 0; i < ids.size(); i += Room)
		Announce({ids.begin() + i, ids.begin() + std::min(i + Room, ids.size())});
}

void FenroTaskScript::Announce(const std::vector<int> &ids)
{
	if (Ref<FenroTaskScript> window = UIRootCacheManager::GetFuncNoCreate<FenroTaskScript>();
		window && window->Join(ids))
		return;
	UIRootCacheManager::OpenTask(enFuncName_FenroTask, [ids] {
		std::vector<int> ahead = ids;
		std::erase_if(ahead, &IsReached);
		if (ahead.empty())
			return;
		if (Ref<FenroTaskScript> window = UIRootCacheManager::GetFunc<FenroTaskScript>())
			window->Show(ahead);
	});
}

void FenroTaskScript::CreateTask(const std::string &tasks)
{
	std::vector<RecordRef<GSProto::stAchieveCreate>> wanted;
	std::string lacking;
	for (int id : KnownTasks(tasks)) {
		if (IsHeld(id))
			continue;
		wanted.emplace_back(
			GSProto::stAchieveCreate{.iArchieveID = id, .iAchievementItemType = TaskRow(id)->mAchievementType});
		lacking += (lacking.empty() ? "" : "#") + ToText(id);
	}
	if (wanted.empty() || !OwnProfile())
		return;
	PlayerSystem::SendCreatAchievementRequest(
		wanted, {.deed = &bringElements, .about = lacking, .once = "new tasks " + lacking, .map = eMM_MainGame});
}

void FenroTaskScript::BringElements(const std::string &tasks)
{
	for (int id : KnownTasks(tasks))
		GlobalEventManager::GetInstance().SetEvent(EVENT_GUIDE_TASK_CREATE, id);
}

// Before the window opens, the player sees the strip change, and people may have something to say.
void FenroTaskScript::Show(const std::vector<int> &tasks)
{
	CancelAllCalls();
	GuideManager::GetInstance().HideOverlay();
	mTaskID = tasks;
	mTakesMore = true;
	mRoot->SetActive(false);
	ShowFrame(true);
	for (std::size_t i = 0; i < mItems.size(); i++) {
		mMoveItems[i]->SetParent(mMoveParents[i]);
		mMoveItems[i]->SetLocalPosition({0, 2, 0});
		mMoveItems[i]->SetLocalScale(Vec3(1));
		mItems[i]->SetActive(false);
	}
	// Usually the task's tutorial has begun already, while the player read.
	AtEnd([] {
		if (GuideManager::GetInstance().mCurrentGuide == enGuide_GuideMax)
			GuideManager::GetInstance().CheckGuide();
	});
	if (Ref<FenroMainTask> strip = FenroMainTask::GetInstanceWithoutCreate())
		strip->ReShowTask();
	CallLater<&FenroTaskScript::BeginStory>(1);
}

// The newest ones stand first, as the server keeps them.
bool FenroTaskScript::Join(const std::vector<int> &tasks)
{
	if (!mTakesMore || mTaskID.size() + tasks.size() > mItems.size())
		return false;
	mTaskID.insert(mTaskID.begin(), tasks.begin(), tasks.end());
	return true;
}

void FenroTaskScript::BeginStory()
{
	// A pet that has just come introduces itself first.
	if (GuidePanelSgl::IsTalking() || UIRootCacheManager::GetInstance().IsWindowOpen())
		return CallLater<&FenroTaskScript::BeginStory>(0.3f);
	OrClose(*this, [this] { Tell(); });
}

void FenroTaskScript::Tell()
{
	mTakesMore = false;
	if (Ref<FenroMainTask> strip = FenroMainTask::GetInstanceWithoutCreate())
		strip->SetTaskOrder(mTaskID);
	for (int id : mTaskID)
		LogInfo("OnMissionStarted:" + std::to_string(id));
	CallLater<&FenroTaskScript::PlaySound>(0.5f);
	const auto story = std::ranges::find_if(mTaskID, [](int id) { return TaskRow(id)->mPrePlot > 0; });
	if (story == mTaskID.end())
		return CallLater<&FenroTaskScript::EndStory>(0);
	GuidePanelSgl::PlayRoleDialog(TaskRow(*story)->mPrePlot, Bind<&FenroTaskScript::EndStory>(this));
}

void FenroTaskScript::PlaySound()
{
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_TASK_NEW);
}

void FenroTaskScript::EndStory()
{
	OrClose(*this, [this] { Fill(); });
}

void FenroTaskScript::Fill()
{
	GuideManager::GetInstance().HideOverlay();
	std::erase_if(mTaskID, &IsReached); // the player has been quicker
	if (mTaskID.empty())
		return CloseUI();
	for (std::size_t i = 0; i < mTaskID.size(); i++)
		FillSlot(i);
	LayOut();
	mRoot->SetActive(true);
	if (Ref<Animator> animator = GetObject().Get<Animator>())
		animator->Play("NewTaskOpen");
	UIRootCacheManager::HasTold(enFuncName_FenroTask);
}

void FenroTaskScript::FillSlot(int slot)
{
	const QVGame::AchievementItem &row = *TaskRow(mTaskID[slot]);
	mLabelNums[slot]->SetText("X" + ToText(row.mMaxProgress));
	mLabelNums[slot]->GetObject().SetActive(row.mMaxProgress > 1);
	mLabelNames[slot]->SetText(TextOf(row.mAchievementTitleID));
	FenroTaskItemScript::ShowIcon(*mBagItems[slot], row);
	mItems[slot]->SetActive(true);
}

void FenroTaskScript::LayOut()
{
	if (mTaskID.empty() || mTaskID.size() > std::size(layouts))
		return;
	const TaskLayout &layout = layouts[mTaskID.size() - 1];
	mBg->SetHeight(layout.height);
	for (std::size_t i = 0; i < mTaskID.size(); i++)
		mItems[i]->SetLocalPosition({0, NextSlot * i, 0});
	mRoot->Find("Bkg")->SetLocalPosition({0, layout.frame, 0});
	mRoot->Find("Top")->SetLocalPosition({0, layout.frame, 0});
	mRoot->Find("Content")->SetLocalPosition({0, layout.content, 0});
}

void FenroTaskScript::ShowFrame(bool isShown)
{
	for (const char *part : {"Bkg", "Top", "Content", "Texture"})
		if (Ref<Object> object = mRoot->Find(part))
			object->SetActive(isShown);
}

// The pictures fly one after the other: they grow on their way, and would cover each other.
void FenroTaskScript::OnBack()
{
	constexpr float Flight = 1.5f, Between = 0.7f, Landed = 0.1f;
	if (!mRoot->IsActive() || IsCallPending<&FenroTaskScript::CloseUI>() || IsClosing())
		return;
	Ref<UILogin> home = UILogin::GetInstanceWithoutCreate();
	if (!home || mTaskID.empty())
		return CloseUI();
	CallLater<&FenroTaskScript::CloseUI>(Flight + Between * (mTaskID.size() - 1) + Landed);
	for (std::size_t i = 0; i < mTaskID.size(); i++) {
		Object &picture = *mMoveItems[i];
		picture.SetParent(GetObject(), true);
		TraMoveTween::GenerateCurveMoveTask(
			picture, {}, true, picture.Position(), Flight, i * Between, home->GetTaskMainItemPos(i), -0.45f);
	}
	ShowFrame(false);
}

void FenroTaskScript::CloseUI()
{
	CloseWith("NewTaskClose");
}

void FenroTaskScript::OnCloseAnimation()
{
	CancelAllCalls();
	FenroUI::OnCloseAnimation();
}
