#include "screens/home/FenroMainTask.h"

#include "config/PlayerFactory.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/NumberLists.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/Tweens.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/OpenMap.h"
#include "garden/TaskReports.h"
#include "garden/rules/ElementId.h"
#include "model/OwnPlayer.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "records/gs_progress.h"
#include "screens/home/FenroTaskFinishScript.h"
#include "screens/home/FenroTaskItemScript.h"
#include "screens/home/FenroTaskScript.h"
#include "screens/home/NoticeBoxScript.h"
#include "tutorial/GuideManager.h"
#include "ui/QVGridScript.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(FenroMainTask, mGrid, mFinishTaskItem, mParticleSystemFinish, mArrowObjs)

namespace {
constexpr int TasksInView = 3;
constexpr int WorkerElement = 701;
constexpr char AccountIsBound[] = "2080";

// Where the cells stand usually, and where they make room for a task that is celebrated.
constexpr Vec3 Home(13, 0.4f, 0);
constexpr Vec3 Below(13, -116, 0);
constexpr float MoveUp = 0.5f;

const RecordRef<QVGame::AchievementItem> &RowOf(int task)
{
	return PlayerFactory::GetInstance().GetAchievementItem(task);
}

bool IsDone(const GSProto::AchievementItem &task)
{
	const auto &row = RowOf(task.iAchievementID);
	return row && task.iCurProgress >= row->mMaxProgress;
}

// Whether a task comes with one of the levels up to this one.
bool ComesWithLevel(const std::string &task, int last)
{
	for (int level = 1; level <= last; level++)
		if (const auto &row = PlayerFactory::GetInstance().GetExpItem(level);
			row && std::ranges::count(Split(row->mTaskId, '#'), task) > 0)
			return true;
	return false;
}

template <class List>
auto Find(List &tasks, int id)
{
	return std::ranges::find_if(tasks, [id](const auto &task) { return task->iAchievementID == id; });
}

// Removes tasks that the tables do not know: they cannot be shown, and must not keep the others from being shown.
template <class Record>
std::vector<RecordRef<Record>> OnlyKnown(std::vector<RecordRef<Record>> tasks, int Record::*id)
{
	std::erase_if(tasks, [id](const auto &task) {
		if (RowOf((*task).*id))
			return false;
		LogWarning("the tables know no task " + std::to_string((*task).*id));
		return true;
	});
	return tasks;
}

template <class Kind>
void Move(Object &object, Vec3 from, Vec3 to)
{
	auto &tween = object.GetOrAdd<Kind>();
	tween.from = from;
	tween.to = to;
	tween.duration = MoveUp;
	tween.Restart();
}
}

void FenroMainTask::OnCreated()
{
	mGrid->onSetCell.Set(Bind<&FenroMainTask::HandleSetCell>(this));
	auto &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_PLAYERINFO_REFRESHACHIEVEMENT, Bind<&FenroMainTask::HandleRefreshEvent>(this));
	events.SubscribeEvent(EVENT_FENRO_ACHIEVEMENT_CREATE, Bind<&FenroMainTask::HandleCreateEvent>(this));
	events.SubscribeEvent(EVENT_PLAYERINFO_ACHIEVEMENT_RECEIVE, Bind<&FenroMainTask::HandleRewardEvent>(this));
	events.SubscribeEvent(EVENT_MAP_FOUND_NEW_BLOCK, Bind<&FenroMainTask::HandleNewElementEvent>(this));
	events.SubscribeEvent(EVENT_LEVEL_CHANGE, Bind<&FenroMainTask::HandleLevelEvent>(this));
	events.SubscribeEvent(EVENT_FENRO_ACHIEVEMENT_GET_REWARD_FINISH, Bind<&FenroMainTask::HandleFinishEvent>(this));
	// What the server said while the connection was down is lost.
	events.SubscribeEvent(EVENT_GLOBAL_ON_RS_AUTH_OK, Bind<&FenroMainTask::HandleSignInEvent>(this));
}

void FenroMainTask::SetDisplay()
{
	if (OwnProfile())
		PlayerSystem::SendQueryAchievementRequest(OwnProfile()->mUUID);
}

void FenroMainTask::HandleRefreshEvent(const EventArgs_PlayerAchievemnetQueue &news)
{
	if (!news.data || !news.isOwn)
		return;
	const TaskList tasks = OnlyKnown(news.data->szAchievementList, &GSProto::AchievementItem::iAchievementID);
	if (news.isUpdate)
		TakeProgress(tasks);
	else
		TakeAll(tasks);
}

void FenroMainTask::TakeAll(const TaskList &tasks)
{
	mAchievementList = tasks;
	mActiveAchievementList.clear();
	std::ranges::copy_if(
		tasks, std::back_inserter(mActiveAchievementList), [](const auto &task) { return !IsDone(*task); });
	TaskFinishCheck();
	ShowTasks(true);
	AskForTasksOfLevels();
	AskForMissingTasks();
	GuideManager::GetInstance().CheckGuide();
}

// Asks for the tasks of all levels that the player has reached, as the game may have ended before it did so. After a
// lost connection, the level is known later than the tasks. Those of a level whose window is still to be closed are
// announced after that.
void FenroMainTask::AskForTasksOfLevels()
{
	if (PlayInfoData::iCurrentLevel() == 0)
		return CallLater<&FenroMainTask::AskForTasksOfLevels>(1);
	if (UIRootCacheManager::GetInstance().isExistTask(enFuncName_FenroPlayerUpgrade))
		return;
	for (int level = 1; level <= PlayInfoData::iCurrentLevel(); level++)
		if (const auto &row = PlayerFactory::GetInstance().GetExpItem(level))
			FenroTaskScript::CreateTask(row->mTaskId);
	mToldLevel = std::max(mToldLevel, PlayInfoData::iCurrentLevel());
}

// Asks again for tasks that come with found elements, as the request at the time of the find may have been lost, and
// for those that follow a finished task, as a new version of the game may have added some.
void FenroMainTask::AskForMissingTasks() const
{
	for (const auto &task : mAchievementList)
		if (task->bGetReward)
			FenroTaskScript::CreateTask(RowOf(task->iAchievementID)->mNextTaskId);
	const FoundElements &found = FoundElements::GetInstance();
	for (int element = elementId::FirstElement; element < int(found.Found().size()) * 32; element++) {
		if (!found.IsFound(element))
			continue;
		const std::string &tasks = ElementFactory::GetInstance().KindItem(element).mTaskId;
		if (std::ranges::any_of(Global::SplitToIntArray(tasks, '#'),
				[this](int id) { return Find(mAchievementList, id) == mAchievementList.end(); }))
			FenroTaskScript::CreateTask(tasks);
	}
}

// Shows the new progress of tasks. One that is done stays in the strip until it is celebrated.
void FenroMainTask::TakeProgress(const TaskList &tasks)
{
	bool isAnyDone = false;
	for (const auto &task : tasks) {
		const int id = task->iAchievementID;
		if (auto held = Find(mAchievementList, id); held != mAchievementList.end())
			*held = task;
		auto shown = Find(mActiveAchievementList, id);
		if (shown == mActiveAchievementList.end())
			continue;
		isAnyDone |= IsDone(*task);
		*shown = task;
		for (const Ref<QVBaseCellScript> &cell : mGrid->Cells())
			if (auto &item = static_cast<FenroTaskItemScript &>(*cell); item.TaskID() == id)
				item.UpdateProgress(task);
	}
	if (!isAnyDone)
		return;
	GuideManager::GetInstance().EndArrowsOfTask();
	TaskFinishCheck();
}

bool FenroMainTask::TaskFinishCheck()
{
	// Rewards are put onto the home map. On any other map, the task waits until the player is home.
	if (!OwnProfile() || !OpenMap::IsMainGame())
		return false;
	bool isAnyDone = false;
	for (const auto &task : TaskList(mAchievementList)) {
		if (task->bGetReward || !IsDone(*task))
			continue;
		FenroTaskFinishScript::TakeReward(task->iAchievementID);
		isAnyDone = true;
	}
	return isAnyDone;
}

void FenroMainTask::HandleRewardEvent(const EventArgs_AchievementeReceive &answer)
{
	if (!answer.data || answer.data->iResult != 0)
		return;
	if (auto paid = Find(mAchievementList, answer.data->iAchievementID); paid != mAchievementList.end())
		(*paid)->bGetReward = true;
}

// Adds new tasks before all others, except those that are done and still to be celebrated.
void FenroMainTask::HandleCreateEvent(const std::vector<RecordRef<GSProto::stAchieveCreate>> &list)
{
	TaskList tasks;
	for (const auto &create : OnlyKnown(list, &GSProto::stAchieveCreate::iArchieveID)) {
		const int id = create->iArchieveID;
		if (auto shown = Find(mActiveAchievementList, id); shown != mActiveAchievementList.end() && !IsDone(**shown))
			continue;
		for (TaskList *list : {&mAchievementList, &mActiveAchievementList})
			std::erase_if(*list, [id](const auto &task) { return task->iAchievementID == id; });
		mAchievementList.push_back(tasks.emplace_back(
			GSProto::AchievementItem{.iAchievementID = id, .iAchievementItemType = create->iAchievementItemType}));
	}
	mActiveAchievementList.insert(mActiveAchievementList.begin(), tasks.begin(), tasks.end());
	std::ranges::stable_partition(mActiveAchievementList, [](const auto &task) { return IsDone(*task); });
	ShowTasks(false);
	TellOfBoundAccount();
}

// Reports the task to link the garden as done if the garden is linked already.
void FenroMainTask::TellOfBoundAccount() const
{
	auto task = Find(mActiveAchievementList, AccountTask);
	if (task != mActiveAchievementList.end() && !(*task)->bGetReward && OwnProfile() &&
		!Preferences::GetText(LocalConstKey::SSOType).empty())
		TaskReports::playerArchiveAdd(AccountIsBound);
}

void FenroMainTask::HandleNewElementEvent(int element)
{
	const auto &row = ElementFactory::GetInstance().ElementItem(element);
	if (!row)
		return;
	if (row->mNoticeBoxId > 0)
		NoticeBoxScript::OpenTask(row->mNoticeBoxId);
	if (row->mBlockID == WorkerElement)
		FenroTaskScript::CreateTask(row->mTaskId);
	else
		FenroTaskScript::OpenTask(row->mTaskId, true);
}

void FenroMainTask::OpenWorkerTask()
{
	FenroTaskScript::OpenTask(ElementFactory::GetInstance().KindItem(WorkerElement).mTaskId, false);
}

// Announces the tasks of new levels, of which several may have come at once. Does nothing before the player's tasks are
// known, as nobody can say then which ones are missing.
void FenroMainTask::HandleLevelEvent()
{
	if (mAchievementList.empty())
		return;
	while (mToldLevel < PlayInfoData::iCurrentLevel())
		if (const auto &row = PlayerFactory::GetInstance().GetExpItem(++mToldLevel))
			FenroTaskScript::OpenTask(row->mTaskId, true);
}

// Announces the tasks that follow a finished one, except those that came with a level before. The server itself opens
// them.
void FenroMainTask::HandleFinishEvent(int task)
{
	const auto &row = RowOf(task);
	if (!row)
		return;
	std::string next;
	for (const std::string &id : Split(row->mNextTaskId, '#'))
		if (!ComesWithLevel(id, mToldLevel))
			next += (next.empty() ? "" : "#") + id;
	FenroTaskScript::OpenTask(next, false);
}

void FenroMainTask::ShowTasks(bool isMadeAnew)
{
	// The list measures its beginning by the cells, so they must be at their usual position even while they are
	// sliding.
	Object &cells = mGrid->GetObject().Child(0);
	const Vec3 place = cells.LocalPosition();
	cells.SetLocalPosition(Home);
	mGrid->SetCount(mActiveAchievementList.size(), isMadeAnew);
	mGrid->ResetInitPos();
	cells.SetLocalPosition(place);
	for (const Ref<Object> &arrow : mArrowObjs)
		arrow->SetActive(mActiveAchievementList.size() > TasksInView);
}

void FenroMainTask::HandleSetCell(QVBaseCellScript &cell)
{
	static_cast<FenroTaskItemScript &>(cell).SetDisPlay(mActiveAchievementList.at(cell.Index()));
}

void FenroMainTask::SetTaskOrder(const std::vector<int> &first)
{
	std::ranges::stable_sort(mActiveAchievementList, {},
		[&first](const auto &task) { return std::ranges::find(first, task->iAchievementID) - first.begin(); });
	ShowTasks(false);
}

void FenroMainTask::ReShowTask()
{
	CancelCalls<&FenroMainTask::EndFinishTaskAnimation>();
	mFinishTaskItem->GetObject().SetActive(false);
	Object &cells = mGrid->GetObject().Child(0);
	if (Ref<PositionTween> move = cells.Get<PositionTween>())
		Destroy(move);
	cells.SetLocalPosition(Home);
	ShowTasks(true);
}

void FenroMainTask::FinishTaskAnimation(const GSProto::AchievementItem &task)
{
	Ref<FenroMainTask> strip = GetInstanceWithoutCreate();
	if (!strip)
		return;
	std::erase_if(strip->mActiveAchievementList,
		[&task](const auto &shown) { return shown->iAchievementID == task.iAchievementID && IsDone(*shown); });
	strip->ReShowTask();
	Object &cell = strip->mFinishTaskItem->GetObject();
	cell.SetLocalScale(Vec3(1));
	strip->mFinishTaskItem->SetDisPlay(task);
	cell.SetActive(true);
	strip->mParticleSystemFinish->Play();
	strip->mGrid->GetObject().Child(0).SetLocalPosition(Below);
	strip->CallLater<&FenroMainTask::EndFinishTaskAnimation>(1);
}

void FenroMainTask::EndFinishTaskAnimation()
{
	Move<ScaleTween>(mFinishTaskItem->GetObject(), Vec3(1), Vec3(0));
	Object &cells = mGrid->GetObject().Child(0);
	Move<PositionTween>(cells, cells.LocalPosition(), Home);
}

Vec3 FenroMainTask::GetTaskMainItemPos(int index) const
{
	const auto &cells = mGrid->Cells();
	if (index < 0 || index >= int(cells.size()))
		return Vec3(0);
	const Ref<Object> picture = cells[index]->GetObject().Find("BagItem/Root/SpriteBg/TextureItem");
	return picture ? picture->Position() : Vec3(0);
}

int FenroMainTask::GetTaskProgress(int iAchievementID) const
{
	auto task = Find(mAchievementList, iAchievementID);
	return task == mAchievementList.end() ? -1 : (*task)->iCurProgress;
}

bool FenroMainTask::isGetTask(int iAchievementID) const
{
	auto task = Find(mAchievementList, iAchievementID);
	return task != mAchievementList.end() && !IsDone(**task);
}

bool FenroMainTask::isCompleteTask(int iAchievementID) const
{
	auto task = Find(mAchievementList, iAchievementID);
	return task != mAchievementList.end() && (*task)->bGetReward;
}

int FenroMainTask::UnfinishedTaskCount()
{
	Ref<FenroMainTask> strip = GetInstanceWithoutCreate();
	return strip ? strip->mGrid->Cells().size() : 0;
}
