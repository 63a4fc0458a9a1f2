#include "model/ActivityManager.h"

#include "config/WelfareFactory.h"
#include "core/GlobalEventManager.h"
#include "core/ServerClock.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "garden/BoardCounters.h"
#include "garden/CreatureType.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "garden/SaveSchedule.h"
#include "model/PlayInfoData.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(ActivityManager)

namespace {
bool IsActivity(int type)
{
	return type >= eAT_Build && type <= eAT_Map4;
}

int DayOfYear(DateTime moment)
{
	return int(moment.SecondsSince(DateTime(moment.Year(), 1, 1)) / 86400) + 1;
}

ActivityState StateOf(const GSProto::stActivityItem &item)
{
	const std::int64_t end = ServerClock::GetServerTimeS() + item.iLeftTime;
	return {item.iID, end, DayOfYear(DateTime::UnixStart().PlusSeconds(end))};
}

// Returns whether even the days for taking the last rewards are over.
bool IsOver(const ActivityRecord &record)
{
	return ServerClock::GetServerTimeS() - ActivityManager::s_MaxTimeAfterActivityEnd > record.m_EndTime;
}

// Returns the experience in bubbles of a kind that lie on the board. A tap on such a bubble gives it:
// "1#counter#amount".
int CarriedExp(eAIType kind, ePropId counter)
{
	int sum = 0;
	const std::shared_ptr<PlayerMap> map = OpenMap::Get();
	if (!map)
		return 0;
	for (const auto &bubble : map->bubbles) {
		if (bubble->iType != kind)
			continue;
		const auto &element = ElementFactory::GetInstance().ElementItem(bubble->iBlockID);
		const std::vector<std::string> effect =
			element ? Split(element->mClickEffect, '#') : std::vector<std::string>();
		if (effect.size() == 3 && TryReadInt(effect[0]) == 1 && TryReadInt(effect[1]) == counter)
			sum += TryReadInt(effect[2]).value_or(0);
	}
	return sum;
}

int ExpOf(int activity)
{
	const BoardCounters &counters = BoardCounters::GetInstance();
	switch (activity) {
	case eAT_Build:
		return counters.Get(eP_BuildActivityExp) + CarriedExp(eAI_BuildActivityExp, eP_BuildActivityExp);
	case eAT_Chest:
		return counters.Get(eP_ChestActivityExp) + CarriedExp(eAI_ChestActivityExp, eP_ChestActivityExp);
	default:
		return counters.Get(eP_ActivityInstanceExp);
	}
}
}

int ActivityState::LeftTime() const
{
	return ServerClock::SecondsUntil(m_EndTime);
}

void ActivityManager::OnCreated()
{
	for (int type = eAT_Build; type <= eAT_Map4; type++)
		m_Activities[type].m_ActivityType = type;
}

void ActivityManager::OnStart()
{
	GlobalEventManager::GetInstance()
		.SubscribeEvent(EVENT_ACTIVITY_EXP_OUTPUT, Bind<&ActivityManager::HandleActivityExpOutput>(this))
		.SubscribeEvent(EVENT_ACTIVITY_RECEIVE, Bind<&ActivityManager::HandleActivityReceive>(this));
}

const ActivityState *ActivityManager::GetActivityState(int typeId) const
{
	auto state = m_Activities.find(typeId);
	return state == m_Activities.end() ? nullptr : &state->second;
}

bool ActivityManager::HasRewards(int typeId)
{
	return IsOpenToPlayer(typeId) && !GetInstance().IsActivityFinish(typeId);
}

bool ActivityManager::IsMapActivityTime()
{
	constexpr int FirstLevel = 7;
	bool isAny = false;
	for (int type = eAT_Map; type <= eAT_Map4; type++)
		isAny |= GetInstance().IsActivityActive(type);
	return isAny && PlayInfoData::iCurrentLevel() >= FirstLevel;
}

bool ActivityManager::IsActivityActive(int typeId) const
{
	return GetActivityLeftTime(typeId) > 0;
}

bool ActivityManager::IsOpenToPlayer(int typeId)
{
	constexpr int leastLevel = 6;
	return GetInstance().IsActivityActive(typeId) && PlayInfoData::iCurrentLevel() >= leastLevel;
}

int ActivityManager::GetActivityLeftTime(int typeId) const
{
	const ActivityState *state = GetActivityState(typeId);
	return state ? state->LeftTime() : 0;
}

std::vector<ActivityState> ActivityManager::ScheduleActivityList() const
{
	std::vector<ActivityState> list;
	for (const auto &[type, state] : m_ScheduleActivities)
		list.push_back(state);
	return list;
}

int ActivityManager::GetScheduleLeftTime(int typeId) const
{
	const auto state = m_ScheduleActivities.find(typeId);
	return state == m_ScheduleActivities.end() ? 0 : state->second.LeftTime();
}

int ActivityManager::GetCurrentMapActivityID()
{
	for (const auto &[type, state] : GetInstance().m_Activities)
		if (state.IsActive() && WelfareFactory::CheckIsMapActivity(type))
			return type;
	return -1;
}

void ActivityManager::InitActivityState(const std::vector<RecordRef<GSProto::stActivityItem>> &lstActivity)
{
	for (auto &[type, state] : m_Activities)
		state = {type};
	for (const auto &item : lstActivity)
		if (IsActivity(item->iID)) {
			m_Activities[item->iID] = StateOf(*item);
			if (IsActivityActive(item->iID))
				HandleActivityExpOutput(item->iID); // steps that were reached before the counters were known
		}
	TellStates();
}

void ActivityManager::InitScheduleActivityState(
	const std::vector<RecordRef<GSProto::stActivityItem>> &lstScheduleActivity)
{
	for (const auto &item : lstScheduleActivity)
		if (IsActivity(item->iID))
			m_ScheduleActivities[item->iID] = StateOf(*item);
}

void ActivityManager::TellStates() const
{
	for (const auto &[type, state] : m_Activities)
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_ACTIVITY_STATE, EventArgs_ActivityState{.activity = type, .isOpen = state.IsActive()});
}

ActivityRecord *ActivityManager::GetActivityRecord(int typeId)
{
	const ActivityState *state = GetActivityState(typeId);
	if (!state)
		return nullptr;
	auto record = m_ActivityRecords.find(typeId);
	const bool isActive = state->IsActive();
	if (record == m_ActivityRecords.end()) {
		if (!isActive)
			return nullptr;
		record = m_ActivityRecords.emplace(typeId, ActivityRecord{typeId}).first;
	}
	// After the activity, m_EndTime stays: the days for taking the last rewards are counted from it.
	if (isActive) {
		if (IsOver(record->second)) // the record is from an earlier round
			record->second = {typeId};
		record->second.m_EndTime = state->m_EndTime;
		record->second.m_EndDayOfYear = state->m_EndDayOfYear;
	}
	return &record->second;
}

bool ActivityManager::IsActivityFinish(int typeId)
{
	const ActivityRecord *record = GetActivityRecord(typeId);
	return record && record->m_ActivityAwardNum >= WelfareFactory::GetInstance().GetMaxProgress(typeId);
}

int ActivityManager::GetActivityAwardNum(int typeId)
{
	const ActivityRecord *record = GetActivityRecord(typeId);
	return record ? record->m_ActivityAwardNum : 0;
}

int ActivityManager::GetActivityVipAwardNum(int typeId)
{
	const ActivityRecord *record = GetActivityRecord(typeId);
	return record ? record->m_ActivityVipAwardNum : 0;
}

bool ActivityManager::IsActivityVipValid(int typeId)
{
	const ActivityRecord *record = GetActivityRecord(typeId);
	return record && record->m_ActivityVip > 0;
}

void ActivityManager::SetActivityVipValid(int typeId)
{
	if (ActivityRecord *record = GetActivityRecord(typeId)) {
		record->m_ActivityVip = 1;
		SaveActivityRecords();
	}
}

void ActivityManager::RemvoeActivityRecord(int typeId)
{
	LogInfo("RemvoeActivityRecord:" + std::to_string(typeId));
	if (m_ActivityRecords.erase(typeId))
		SaveActivityRecords();
}

void ActivityManager::OfferLeftRewards(int typeId)
{
	const auto place = m_ActivityRecords.find(typeId);
	if (place == m_ActivityRecords.end())
		return;
	const ActivityRecord record = place->second;
	if (record.m_ActivityAwardNum < record.m_ActivityAbleAwardNum ||
		(record.m_ActivityVip > 0 && record.m_ActivityVipAwardNum < record.m_ActivityAbleAwardNum))
		HandleActivityRecord(record);
}

void ActivityManager::InitActivityRecords(const std::vector<RecordRef<GSProto::stActivityRecord>> &records)
{
	m_ActivityRecords.clear();
	for (const auto &saved : records)
		m_ActivityRecords[saved->iActivityType] = {saved->iActivityType, std::uint32_t(saved->iEndTime),
			saved->iEndDayOfYear, saved->iActivityAwardNum, saved->iActivityVipAwardNum, saved->iActivityAbleAwardNum,
			saved->iActivityVip};
	for (const auto &[type, record] : std::map(m_ActivityRecords))
		HandleActivityRecord(record);
	TellStates();
}

void ActivityManager::HandleActivityRecord(const ActivityRecord &record)
{
	const int type = record.m_ActivityType;
	if (IsOver(record)) {
		RemvoeActivityRecord(type);
		GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_REMOVE, type);
	} else if (GetActivityState(type) && !IsActivityActive(type)) {
		GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_AUTO_GAIN, type);
		if (OpenMap::IsMainGame())
			OfferWindow(enFuncName_FenroActivity,
				{type, record.m_ActivityAwardNum, record.m_ActivityVipAwardNum, record.m_ActivityAbleAwardNum});
	}
}

void ActivityManager::HandleActivityExpOutput(int type)
{
	ActivityRecord *record = GetActivityRecord(type);
	if (!record)
		return;
	const int steps = WelfareFactory::GetInstance().CurrentActivityTimeProgress(type, ExpOf(type)).completed;
	if (steps <= record->m_ActivityAbleAwardNum) // fewer on other maps, where bubbles at home do not count
		return;
	record->m_ActivityAbleAwardNum = steps;
	SaveActivityRecords();
}

void ActivityManager::HandleActivityReceive(const EventArgs_ActivityReceive &received)
{
	ActivityRecord *record = GetActivityRecord(received.activity);
	if (!record)
		return;
	record->m_ActivityAwardNum = received.receiveProgress;
	record->m_ActivityVipAwardNum = received.vipReceiveProgress;
	SaveActivityRecords();
}

void ActivityManager::SaveActivityRecords()
{
	if (const std::shared_ptr<PlayerMap> map = OpenMap::Get())
		map->Change(SaveMapFlags::ActivityRecord);
}

GSProto::CSMessage ActivityManager::SaveActivityRecordsImplement() const
{
	GSProto::stExternInfo state;
	for (const auto &[type, record] : m_ActivityRecords)
		state.lstActivityRecord.emplace_back(GSProto::stActivityRecord{record.m_ActivityType,
			std::int32_t(record.m_EndTime), record.m_EndDayOfYear, record.m_ActivityAwardNum,
			record.m_ActivityVipAwardNum, record.m_ActivityAbleAwardNum, record.m_ActivityVip});
	// The records belong to the home board, whichever board is open.
	return ExtraStateSave(GSProto::enSaveMapExternInfoType_ActivityRecord, eMM_MainGame, state);
}
