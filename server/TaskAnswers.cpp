#include "records/gs_board.h"
#include "records/gs_progress.h"
#include "server/Account.h"
#include "server/LastReward.h"
#include "server/MainTasks.h"

#include <algorithm>
#include <iterator>
#include <random>

// Answers to requests about the tasks of the day. The client reports what the player does, for these and for the main
// tasks, and the server counts.

namespace {
using DailyTasks = GSProto::CMD_DAY_TASK_REQ_SC;

constexpr int TasksOfADay = 7;
// Kinds of daily tasks: the same ones every day, which only the lobby shows, and random ones.
constexpr int EveryDay = 0, Drawn = 3;
constexpr int PriceOfAnotherTask = 140;

std::vector<int> DailyTaskIds(const GameData &data, int kind)
{
	std::vector<int> ids;
	for (const auto &row : data.dayTasks.mSzDataList)
		if (row->mType == kind)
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

// Returns the tasks of today. Most are chosen at random, with the date as the seed, so the client gets the same ones
// whenever it asks on that day.
DailyTasks TodaysTasks(const Request &request)
{
	auto tasks = request.Load<DailyTasks>();
	if (request.DayOf(tasks.iLastCreateTime) == request.Today())
		return tasks;
	std::vector<int> ids = DailyTaskIds(request.data, Drawn);
	std::ranges::shuffle(ids, std::mt19937(request.Today()));
	ids.resize(std::min<std::size_t>(ids.size(), TasksOfADay));
	std::ranges::copy(DailyTaskIds(request.data, EveryDay), std::back_inserter(ids));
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
	bool isAnyDone = false;
	for (auto &task : tasks.stTaskDataList) {
		const QVGame::DayTaskItem *row = FindRow(request.data.dayTasks, &QVGame::DayTaskItem::mID, task->iTaskID);
		if (!row || row->mTaskFinishType != kind || task->iGetRewardStatus != GSProto::en_GetRewardStatus_NotGetReward)
			continue;
		task->iCurGoal = std::int32_t(std::min<std::int64_t>(std::int64_t(task->iCurGoal) + count, row->mGoal));
		if (task->iCurGoal < row->mGoal)
			continue;
		task->iGetRewardStatus = GSProto::en_GetRewardStatus_CanGetReward;
		isAnyDone = true;
	}
	request.Save(tasks);
	if (isAnyDone) // tells the client to ask for the list
		request.Push(GSProto::CMD_DAY_TASK_REQ_RED, &GSProto::SCMessage::scDayTaskReqRed).bRed = true;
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
	const QVGame::DayTaskItem *row = FindRow(request.data.dayTasks, &QVGame::DayTaskItem::mID, id);
	if (!row || !task || task->iGetRewardStatus != GSProto::en_GetRewardStatus_CanGetReward) {
		if (RepeatReward(request, task && task->iGetRewardStatus == GSProto::en_GetRewardStatus_AlreadyGetReward))
			return;
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	task->iGetRewardStatus = answer.iGetRewardStatus = GSProto::en_GetRewardStatus_AlreadyGetReward;
	KeepReward(request);
	request.Save(tasks);
	auto assets = CurrentAssets(request);
	Give(assets, row->mAward);
	PushAssets(request, assets);
}

// Replaces a task that the player does not like: once a day free, then for diamonds.
void TradeDailyTask(Request &request)
{
	const auto &wanted = *request.message.csDayTaskBuy;
	auto &answer = request.Answer(&GSProto::SCMessage::scDayTaskBuy);
	answer.iType = wanted.iType;
	answer.iTaskID = wanted.iTaskID;
	auto tasks = TodaysTasks(request);
	auto assets = CurrentAssets(request);
	std::vector<int> others = DailyTaskIds(request.data, Drawn);
	std::erase_if(others, [&](int id) { return FindTask(tasks, id) != nullptr; });
	GSProto::DayTaskData *task = FindTask(tasks, wanted.iTaskID);
	int price = tasks.bCanFreeRefreshTask ? 0 : request.data.Value(PriceOfAnotherTask);
	const bool isUnderWay = task && task->iGetRewardStatus == GSProto::en_GetRewardStatus_NotGetReward;
	if (!isUnderWay || others.empty() || price > assets.iDiamond) {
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
	{GSProto::CMD_DAY_TASK_REQ, ListDailyTasks},
	{GSProto::CMD_DAY_TASK_REQ_RED, NoticeDailyTasks},
	{GSProto::CMD_DAY_TASK_GET_REWARD, TakeDailyReward},
	{GSProto::CMD_DAY_TASK_BUY, TradeDailyTask},
};
