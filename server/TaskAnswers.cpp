#include "engine/Text.h"
#include "records/gs_board.h"
#include "records/gs_progress.h"
#include "server/Account.h"

#include <algorithm>
#include <random>

// Main tasks and daily tasks. The client tells what the player does, and the server counts.

namespace {
using MainTasks = GSProto::CMD_PLAYERINFO_ACHIEVEMENT_SC;
using DailyTasks = GSProto::CMD_DAY_TASK_REQ_SC;

constexpr int TasksOfADay = 7;
constexpr int ShownDailyTask = 3; // the kind of daily task that the window shows
constexpr int PriceOfAnotherTask = 140;

const QVGame::AchievementItem *RowOf(const Request &request, const GSProto::AchievementItem &task)
{
	return FindRow(request.data.mainTasks, &QVGame::AchievementItem::mAchievementID, task.iAchievementID);
}

bool IsClaimable(const Request &request, const GSProto::AchievementItem &task)
{
	const QVGame::AchievementItem *row = RowOf(request, task);
	return row && !task.bGetReward && task.iCurProgress >= row->mMaxProgress;
}

GSProto::AchievementItem *FindTask(MainTasks &tasks, int id)
{
	for (auto &task : tasks.szAchievementList)
		if (task->iAchievementID == id)
			return &*task;
	return nullptr;
}

// Gives those that the player did not have yet.
std::vector<RecordRef<GSProto::stAchieveCreate>> Open(
	MainTasks &tasks, const std::vector<RecordRef<GSProto::stAchieveCreate>> &wanted)
{
	std::vector<RecordRef<GSProto::stAchieveCreate>> opened;
	for (const auto &create : wanted) {
		if (FindTask(tasks, create->iArchieveID))
			continue;
		GSProto::AchievementItem task;
		task.iAchievementID = create->iArchieveID;
		task.iAchievementItemType = create->iAchievementItemType;
		tasks.szAchievementList.push_back(task);
		opened.push_back(create);
	}
	return opened;
}

void ListMainTasks(Request &request)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scPlayerInfoAchievement);
	answer = request.Load<MainTasks>();
	answer.iAchievementItemType = request.message.csPlayerInfoAchievement->iAchievementItemType;
	std::erase_if(answer.szAchievementList,
		[&](const auto &task) { return task->iAchievementItemType != answer.iAchievementItemType; });
}

void OpenMainTasks(Request &request)
{
	auto tasks = request.Load<MainTasks>();
	auto opened = Open(tasks, request.message.csPlayerinfoAchievementCreate->stCreate);
	request.Save(tasks);
	request.Answer(&GSProto::SCMessage::scPlayerinfoAchievementCreate).stCreate = opened;
}

// The tasks that follow come by themselves.
void OpenNextTasks(Request &request, MainTasks &tasks, const QVGame::AchievementItem &done)
{
	std::vector<RecordRef<GSProto::stAchieveCreate>> next;
	for (const std::string &text : Split(done.mNextTaskId, '#')) {
		std::optional<int> id = TryReadInt(text);
		if (!id)
			continue;
		GSProto::stAchieveCreate create;
		create.iArchieveID = *id;
		next.push_back(create);
	}
	auto opened = Open(tasks, next);
	if (!opened.empty())
		request.Push(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_CREATE, &GSProto::SCMessage::scPlayerinfoAchievementCreate)
			.stCreate = opened;
}

// The client adds gold and experience; diamonds come from here.
void TakeMainReward(Request &request)
{
	int id = request.message.csPlayerInfoAchievementReceive->iAchievementID;
	auto &answer = request.Answer(&GSProto::SCMessage::scPlayerInfoAchievementReceive);
	answer.iAchievementID = id;
	auto tasks = request.Load<MainTasks>();
	GSProto::AchievementItem *task = FindTask(tasks, id);
	if (!task || !IsClaimable(request, *task)) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	task->bGetReward = true;
	const QVGame::AchievementItem &row = *RowOf(request, *task);
	auto assets = CurrentAssets(request);
	Give(assets, row.mReward);
	PushAssets(request, assets);
	OpenNextTasks(request, tasks, row);
	request.Save(tasks);
}

void NoticeMainTasks(Request &request)
{
	int kind = request.message.csPlayerInfoAchievementRed->iAchievementItemType;
	auto tasks = request.Load<MainTasks>();
	auto &answer = request.Answer(&GSProto::SCMessage::scPlayerInfoAchievementRed);
	answer.iAchievementItemType = kind;
	answer.bIsRed = std::ranges::any_of(tasks.szAchievementList,
		[&](const auto &task) { return task->iAchievementItemType == kind && IsClaimable(request, *task); });
}

// What the player has done, by its kind and how often. Tasks that move are told at once.
void CountForMainTasks(Request &request, const GSProto::CMD_IMESSAGELAYER_CS &done)
{
	auto tasks = request.Load<MainTasks>();
	MainTasks moved;
	std::vector<RecordRef<GSProto::stAchieveCreate>> finished;
	for (auto &task : tasks.szAchievementList) {
		const QVGame::AchievementItem *row = RowOf(request, *task);
		if (!row || task->iCurProgress >= row->mMaxProgress)
			continue;
		std::int64_t progress = task->iCurProgress;
		if (done.iParamType == row->mAchievementType)
			progress += done.iParamValue;
		for (const auto &more : done.lstMessgeProperty)
			if (more->key == row->mAchievementType)
				progress += more->value;
		if (progress <= task->iCurProgress)
			continue;
		task->iCurProgress = std::int32_t(std::min<std::int64_t>(progress, row->mMaxProgress));
		moved.szAchievementList.push_back(task);
		if (task->iCurProgress == row->mMaxProgress)
			finished.emplace_back(GSProto::stAchieveCreate{.iArchieveID = task->iAchievementID});
	}
	if (moved.szAchievementList.empty())
		return;
	request.Save(tasks);
	request.Push(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_UPDATE, &GSProto::SCMessage::scPlayerInfoAchievement) = moved;
	if (!finished.empty())
		request.Push(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_FINISH, &GSProto::SCMessage::scPlayerinfoAchievementFinish)
			.stFinish = finished;
}

std::vector<int> DailyTaskIds(const GameData &data)
{
	std::vector<int> ids;
	for (const auto &row : data.dayTasks.mSzDataList)
		if (row->mType == ShownDailyTask)
			ids.push_back(row->mID);
	return ids;
}

RecordRef<GSProto::DayTaskData> NewDailyTask(int id)
{
	GSProto::DayTaskData task;
	task.iTaskID = id;
	task.iGetRewardStatus = GSProto::en_GetRewardStatus_NotGetReward;
	return task;
}

// Drawn anew each day; the same ones whenever the client asks on that day.
DailyTasks TodaysTasks(const Request &request)
{
	auto tasks = request.Load<DailyTasks>();
	if (request.DayOf(tasks.iLastCreateTime) == request.Today())
		return tasks;
	std::vector<int> ids = DailyTaskIds(request.data);
	std::ranges::shuffle(ids, std::mt19937(request.Today()));
	ids.resize(std::min<std::size_t>(ids.size(), TasksOfADay));
	tasks = {};
	for (int id : ids)
		tasks.stTaskDataList.push_back(NewDailyTask(id));
	tasks.bCanFreeRefreshTask = true;
	tasks.iLastCreateTime = std::uint32_t(request.now / 1000);
	return tasks;
}

GSProto::DayTaskData *FindTask(DailyTasks &tasks, int id)
{
	for (auto &task : tasks.stTaskDataList)
		if (task->iTaskID == id)
			return &*task;
	return nullptr;
}

void CountForDailyTasks(Request &request, int kind, int count)
{
	auto tasks = TodaysTasks(request);
	for (auto &task : tasks.stTaskDataList) {
		const QVGame::DayTaskItem *row = FindRow(request.data.dayTasks, &QVGame::DayTaskItem::mID, task->iTaskID);
		if (!row || row->mTaskFinishType != kind || task->iGetRewardStatus != GSProto::en_GetRewardStatus_NotGetReward)
			continue;
		task->iCurGoal = std::int32_t(std::min<std::int64_t>(std::int64_t(task->iCurGoal) + count, row->mGoal));
		if (task->iCurGoal == row->mGoal)
			task->iGetRewardStatus = GSProto::en_GetRewardStatus_CanGetReward;
	}
	request.Save(tasks);
}

void Count(Request &request)
{
	const auto &done = *request.message.csImessageLayer;
	if (done.iIMessageLayerMethodID == GSProto::enIMessageLayerMethodID_playerDayTaskAdd)
		CountForDailyTasks(request, done.iParamType, done.iParamValue);
	else
		CountForMainTasks(request, done);
}

void ListDailyTasks(Request &request)
{
	auto tasks = TodaysTasks(request);
	request.Save(tasks);
	request.Answer(&GSProto::SCMessage::scDayTaskReq) = tasks;
}

void NoticeDailyTasks(Request &request)
{
	auto tasks = TodaysTasks(request);
	request.Answer(&GSProto::SCMessage::scDayTaskReqRed).bRed = std::ranges::any_of(tasks.stTaskDataList,
		[](const auto &task) { return task->iGetRewardStatus == GSProto::en_GetRewardStatus_CanGetReward; });
}

void TakeDailyReward(Request &request)
{
	int id = request.message.csDayTaskGetReward->iTaskID;
	auto &answer = request.Answer(&GSProto::SCMessage::scDayTaskGetReward);
	answer.iTaskID = id;
	auto tasks = TodaysTasks(request);
	GSProto::DayTaskData *task = FindTask(tasks, id);
	if (!task || task->iGetRewardStatus != GSProto::en_GetRewardStatus_CanGetReward) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	task->iGetRewardStatus = answer.iGetRewardStatus = GSProto::en_GetRewardStatus_AlreadyGetReward;
	request.Save(tasks);
	auto assets = CurrentAssets(request);
	Give(assets, FindRow(request.data.dayTasks, &QVGame::DayTaskItem::mID, id)->mAward);
	PushAssets(request, assets);
}

// Another task in place of one that the player does not like: once a day free, then for diamonds.
void TradeDailyTask(Request &request)
{
	const auto &wanted = *request.message.csDayTaskBuy;
	auto &answer = request.Answer(&GSProto::SCMessage::scDayTaskBuy);
	answer.iType = wanted.iType;
	answer.iTaskID = wanted.iTaskID;
	auto tasks = TodaysTasks(request);
	auto assets = CurrentAssets(request);
	std::vector<int> others = DailyTaskIds(request.data);
	std::erase_if(others, [&](int id) { return FindTask(tasks, id) != nullptr; });
	GSProto::DayTaskData *task = FindTask(tasks, wanted.iTaskID);
	int price = tasks.bCanFreeRefreshTask ? 0 : request.data.Value(PriceOfAnotherTask);
	if (!task || others.empty() || price > assets.iDiamond) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	*task = *NewDailyTask(others[request.now % others.size()]);
	tasks.bCanFreeRefreshTask = false;
	request.Save(tasks);
	assets.iDiamond -= price;
	PushAssets(request, assets);
}
}

const std::vector<AnswerRule> taskAnswers = {
	{GSProto::CMD_IMESSAGELAYER, Count},
	{GSProto::CMD_PLAYERINFO_ACHIVEMENT_LOGIN, nullptr},
	{GSProto::CMD_PLAYERINFO_ACHIEVEMENT, ListMainTasks},
	{GSProto::CMD_PLAYERINFO_ACHIEVEMENT_CREATE, OpenMainTasks},
	{GSProto::CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE, TakeMainReward},
	{GSProto::CMD_PLAYERINFO_ACHIEVEMENT_RED, NoticeMainTasks},
	{GSProto::CMD_DAY_TASK_REQ, ListDailyTasks},
	{GSProto::CMD_DAY_TASK_REQ_RED, NoticeDailyTasks},
	{GSProto::CMD_DAY_TASK_GET_REWARD, TakeDailyReward},
	{GSProto::CMD_DAY_TASK_BUY, TradeDailyTask},
};
