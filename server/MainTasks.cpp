#include "server/MainTasks.h"

#include "config/AwardList.h"
#include "config/Levels.h"
#include "engine/Text.h"
#include "records/gs_progress.h"
#include "server/Account.h"
#include "server/Board.h"
#include "server/LastReward.h"
#include "server/People.h"

#include <algorithm>
#include <functional>

namespace {
using MainTasks = GSProto::CMD_PLAYERINFO_ACHIEVEMENT_SC;
using TaskRow = QVGame::AchievementItem;
using TaskList = std::vector<RecordRef<GSProto::stAchieveCreate>>;

constexpr int FirstElement = 200; // what a task counts: from this number on elements, below it areas
constexpr int CleanedPools = 11931;
constexpr int Pool = 1901, PoolAtWork = 1902; // types of elements

// What a task counts, and the only element that makes it possible.
constexpr struct {
	int kind, source;
} onlySources[] = {
	{1221, 1213}, {1222, 1213}, {1223, 1213}, // pearls, from an oyster
	{1241, 1240}, {1241, 1242},               // a flower bed in bloom, and the butterfly for it
	{1255, 1210},                             // a hutch that grows, and the carrot patch that feeds it
	{11203, 1203},                            // a pear tree, which is picked
	{11207, 1207}, {11215, 1201},             // a mystery egg and roses
	{11270, 1270}, {13051, 3051},             // a parcel and a jar of sunshine
};
constexpr int LongestWay = 10 * 60'000; // milliseconds after which the element that a new task brings must be at home

const TaskRow *RowOf(const Request &request, int task)
{
	return FindRow(request.data.mainTasks, &TaskRow::mAchievementID, task);
}

bool IsClaimable(const Request &request, const GSProto::AchievementItem &task)
{
	const TaskRow *row = RowOf(request, task.iAchievementID);
	return row && !task.bGetReward && task.iCurProgress >= row->mMaxProgress;
}

GSProto::AchievementItem *FindMainTask(MainTasks &tasks, int id)
{
	for (auto &task : tasks.szAchievementList)
		if (task->iAchievementID == id)
			return &*task;
	return nullptr;
}

// Gives the player the tasks of a list (ids joined by "#") that he does not have yet, and returns them.
TaskList OpenTasks(const Request &request, MainTasks &tasks, std::string_view ids)
{
	TaskList opened;
	for (const std::string &id : Split(ids, '#')) {
		const TaskRow *row = RowOf(request, TryReadInt(id).value_or(0));
		if (!row || FindMainTask(tasks, row->mAchievementID))
			continue;
		tasks.szAchievementList.emplace_back(GSProto::AchievementItem{
			.iAchievementID = row->mAchievementID, .iAchievementItemType = row->mAchievementType});
		opened.emplace_back(GSProto::stAchieveCreate{
			.iArchieveID = row->mAchievementID, .iAchievementItemType = row->mAchievementType});
	}
	return opened;
}

// Moves new tasks from the end of the list to its beginning, as the player's screen shows the newest first.
void PutFirst(MainTasks &tasks, const TaskList &opened)
{
	std::ranges::rotate(tasks.szAchievementList, tasks.szAchievementList.end() - opened.size());
}

int LevelOfPlayer(const Request &request)
{
	const int experience = request.Load<GSProto::AccountAssets>().iArenaMoney;
	return LevelOf(request.data.levels.mSzDataList, experience, &QVGame::ExpItem::mPlayerExp);
}

bool IsFound(const Request &request, int element)
{
	const auto bits = LoadList(request, HomeMap, GSProto::enSaveMapExternInfoType_ElementFlag).lstElementFlag;
	return element / 32 < int(bits.size()) && bits[element / 32] & 1u << element % 32;
}

// Returns how far the player is in a task that counts what is reached only once, such as a level; 0 for other tasks. So
// these things also count when he reached them before the task came, or while the connection was down.
int Reached(const Request &request, const TaskRow &task)
{
	const int kind = task.mProgressConditions;
	if (kind == GSProto::en_ArchiveType_PlayerLV)
		return LevelOfPlayer(request);
	if (kind == CleanedPools) // the map has a fixed number, and those that are gone were cleaned
		return task.mMaxProgress - CountOnHome(request, {Pool, PoolAtWork});
	if (task.mMaxProgress != 1)
		return 0;
	if (kind >= FirstElement)
		return IsFound(request, kind);
	return std::ranges::count(
		LoadList(request, HomeMap, GSProto::enSaveMapExternInfoType_UnlockFlag).lstUnlockFlag, kind);
}

// Sets open tasks to the progress that `progressOf` returns, if it has grown, and tells the client.
void Advance(Request &request, MainTasks &tasks,
	const std::function<std::int64_t(const GSProto::AchievementItem &, const TaskRow &)> &progressOf)
{
	MainTasks moved;
	TaskList finished;
	for (auto &task : tasks.szAchievementList) {
		const TaskRow *row = RowOf(request, task->iAchievementID);
		if (!row || task->iCurProgress >= row->mMaxProgress)
			continue;
		const auto progress = std::min<std::int64_t>(progressOf(*task, *row), row->mMaxProgress);
		if (progress <= task->iCurProgress)
			continue;
		task->iCurProgress = std::int32_t(progress);
		moved.szAchievementList.push_back(task);
		if (progress == row->mMaxProgress)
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

void AdvanceToReached(Request &request, MainTasks &tasks)
{
	Advance(request, tasks, [&](const auto &, const TaskRow &row) { return Reached(request, row); });
}

// Lists the tasks of another player, which are only shown.
void ListTasksOfOther(Request &request, const std::string &id)
{
	auto &answer = request.Answer(&GSProto::SCMessage::scPlayerInfoAchievement);
	answer.iAchievementItemType = request.message.csPlayerInfoAchievement->iAchievementItemType;
	const std::optional<Person> person = FindPerson(request, id);
	if (!person) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	for (const auto &task : person->tasks)
		if (task->iAchievementItemType == answer.iAchievementItemType)
			answer.szAchievementList.push_back(task);
}

void ListMainTasks(Request &request)
{
	const std::string &asked = request.message.csPlayerInfoAchievement->strPlayerUUID;
	if (!asked.empty() && asked != request.account && asked != PublicId(request.account))
		return ListTasksOfOther(request, asked);
	auto tasks = request.Load<MainTasks>();
	AdvanceToReached(request, tasks);
	auto &answer = request.Answer(&GSProto::SCMessage::scPlayerInfoAchievement);
	answer = tasks;
	answer.iAchievementItemType = request.message.csPlayerInfoAchievement->iAchievementItemType;
	std::erase_if(answer.szAchievementList,
		[&](const auto &task) { return task->iAchievementItemType != answer.iAchievementItemType; });
}

void OpenMainTasks(Request &request)
{
	auto tasks = request.Load<MainTasks>();
	auto &answer = request.Answer(&GSProto::SCMessage::scPlayerinfoAchievementCreate);
	const auto &all = request.message.csPlayerinfoAchievementCreate->stCreate;
	// A newer game asks at each start for tasks that this server does not know. If that seemed to succeed, the game
	// would place their elements each time.
	if (!all.empty() && std::ranges::none_of(all, [&](const auto &one) { return RowOf(request, one->iArchieveID); })) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	for (const auto &wanted : all)
		for (const auto &opened : OpenTasks(request, tasks, std::to_string(wanted->iArchieveID)))
			answer.stCreate.push_back(opened);
	PutFirst(tasks, answer.stCreate);
	request.Save(tasks);
	AdvanceToReached(request, tasks);
}

// Gives the diamonds and items of a task's reward, and opens the tasks that follow. The client adds gold and experience
// itself.
void TakeMainReward(Request &request)
{
	const int id = request.message.csPlayerInfoAchievementReceive->iAchievementID;
	auto &answer = request.Answer(&GSProto::SCMessage::scPlayerInfoAchievementReceive);
	answer.iAchievementID = id;
	auto tasks = request.Load<MainTasks>();
	GSProto::AchievementItem *task = FindMainTask(tasks, id);
	if (!task || !IsClaimable(request, *task)) {
		if (RepeatReward(request))
			return;
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	task->bGetReward = true;
	KeepReward(request);
	const TaskRow &row = *RowOf(request, id);
	auto assets = CurrentAssets(request);
	Give(assets, row.mReward);
	PushAssets(request, assets);
	const TaskList next = OpenTasks(request, tasks, row.mNextTaskId);
	PutFirst(tasks, next);
	request.Save(tasks);
	if (next.empty())
		return;
	request.Push(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_CREATE, &GSProto::SCMessage::scPlayerinfoAchievementCreate)
		.stCreate = next;
	AdvanceToReached(request, tasks);
}

void NoticeMainTasks(Request &request)
{
	const int kind = request.message.csPlayerInfoAchievementRed->iAchievementItemType;
	auto tasks = request.Load<MainTasks>();
	auto &answer = request.Answer(&GSProto::SCMessage::scPlayerInfoAchievementRed);
	answer.iAchievementItemType = kind;
	answer.bIsRed = std::ranges::any_of(tasks.szAchievementList,
		[&](const auto &task) { return task->iAchievementItemType == kind && IsClaimable(request, *task); });
}

const QVGame::ElementItem *ElementOf(const Request &request, int id)
{
	return FindRow(request.data.elements, &QVGame::ElementItem::mBlockID, id);
}

// Returns whether a tap turns the element into another one that later becomes the first again.
bool GivesForEver(const Request &request, int id)
{
	const QVGame::ElementItem *element = ElementOf(request, id);
	const QVGame::ElementItem *next = element ? ElementOf(request, element->mElementAfterClick) : nullptr;
	return next && next->mElementAfterClick == id;
}

// Adds the elements that a player has at home because of a task. While the task is open, these are all that it has
// brought. Once it is done, only elements that give something again and again are left, and the player has made the
// others into the buildings that the task's icon shows.
void AddBrought(const Request &request, const TaskRow &row, bool isDone, std::vector<int> &elements)
{
	if (row.mOnStartCreateBlock.empty())
		return;
	if (isDone)
		for (const Award &shown : ReadAwardList(row.mAchievementIcon))
			if (const auto *element = ElementOf(request, shown.id);
				element && element->mBlockCost != 0 && element->mElementAfterClick >= 0)
				elements.push_back(shown.id);
	for (const std::string &place : Split(row.mOnStartCreateBlock, '|')) {
		const std::vector<std::string> numbers = Split(place, ',');
		const int brought = numbers.size() == 3 ? TryReadInt(numbers[2]).value_or(0) : 0;
		if (brought > 0 && (!isDone || GivesForEver(request, brought)))
			elements.push_back(brought);
	}
}
}

void CountForMainTasks(Request &request, const GSProto::CMD_IMESSAGELAYER_CS &done)
{
	auto tasks = request.Load<MainTasks>();
	Advance(request, tasks, [&](const GSProto::AchievementItem &task, const TaskRow &row) {
		std::int64_t progress = task.iCurProgress;
		if (done.iParamType == row.mProgressConditions)
			progress += done.iParamValue;
		for (const auto &more : done.lstMessgeProperty)
			if (more->key == row.mProgressConditions)
				progress += more->value;
		return progress;
	});
}

SkippedTasks SkipMainTasks(Request &request, int experience, std::string_view first)
{
	MainTasks tasks;
	OpenTasks(request, tasks, first);
	SkippedTasks skipped;
	const int level = LevelOf(request.data.levels.mSzDataList, experience, &QVGame::ExpItem::mPlayerExp);
	std::vector<std::string> stayOpen; // tasks of his own level and of later ones, which may also follow others
	for (const auto &row : request.data.levels.mSzDataList)
		if (row->mID < level)
			OpenTasks(request, tasks, row->mTaskId);
		else
			std::ranges::move(Split(row->mTaskId, '#'), std::back_inserter(stayOpen));
	for (std::size_t i = 0; i < tasks.szAchievementList.size(); i++) { // OpenTasks adds to the list
		const TaskRow &row = *RowOf(request, tasks.szAchievementList[i]->iAchievementID);
		const int kind = row.mProgressConditions;
		if (std::ranges::count(stayOpen, ToText(row.mAchievementID)) ||
			(kind == GSProto::en_ArchiveType_PlayerLV && row.mMaxProgress > level))
			continue;
		for (const Award &award : ReadAwardList(row.mReward))
			if (award.type == GSProto::enAwardType_Prop && award.id == GSProto::enPropId_Arena)
				experience -= award.value;
		if (experience < 0)
			break;
		tasks.szAchievementList[i]->iCurProgress = row.mMaxProgress;
		tasks.szAchievementList[i]->bGetReward = true;
		if (kind < FirstElement && row.mMaxProgress == 1)
			skipped.areas.push_back(kind);
		OpenTasks(request, tasks, row.mNextTaskId);
	}
	request.Save(tasks);
	for (const auto &task : tasks.szAchievementList)
		AddBrought(request, *RowOf(request, task->iAchievementID), task->bGetReward, skipped.elements);
	return skipped;
}

void ReturnWhatTasksNeed(Request &request)
{
	const auto tasks = request.Load<MainTasks>();
	for (const auto &[kind, source] : onlySources) {
		const auto needsIt = [&, kind = kind](const auto &task) {
			const TaskRow *row = RowOf(request, task->iAchievementID);
			return row && row->mProgressConditions == kind && task->iCurProgress < row->mMaxProgress;
		};
		const QVGame::ElementItem *element = ElementOf(request, source);
		if (!element || std::ranges::none_of(tasks.szAchievementList, needsIt))
			continue;
		// The element that a tap turns it into counts as well: an oyster or a pear tree that rests, or roses that can
		// now be picked.
		const QVGame::ElementItem *tapped = ElementOf(request, element->mElementAfterClick);
		if (CountOnHome(request, {element->mTypeId, (tapped ? tapped : element)->mTypeId}) > 0)
			continue;
		const std::string firstMissed = "first missed " + std::to_string(source); // a place in the store
		const auto since = request.store.Read(request.account, firstMissed);
		if (!since)
			request.store.Write(request.account, firstMissed, std::to_string(request.now));
		else if (std::abs(request.now - ReadInt64(*since)) > LongestWay) // abs: the clock may have been set back
			PutIntoBubble(request, source);
	}
}

void MoreMayBeReached(Request &request)
{
	auto tasks = request.Load<MainTasks>();
	AdvanceToReached(request, tasks);
}

const std::vector<AnswerRule> mainTaskAnswers = {
	{GSProto::CMD_PLAYERINFO_ACHIVEMENT_LOGIN, nullptr},
	{GSProto::CMD_PLAYERINFO_ACHIEVEMENT, ListMainTasks},
	{GSProto::CMD_PLAYERINFO_ACHIEVEMENT_CREATE, OpenMainTasks},
	{GSProto::CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE, TakeMainReward},
	{GSProto::CMD_PLAYERINFO_ACHIEVEMENT_RED, NoticeMainTasks},
};
