#include "core/TimeManager.h"

#include "core/ServerClock.h"
#include "engine/Time.h"

#include <algorithm>

DESCRIBE(TimeManager)

void TimeNote::DoEvent()
{
	if (!IsComplete())
		mUpdataEvent.Raise(timeid, leftTime);
}

void TimeManager::Register(std::string id, double total, EventTime endfun, EventTime fun, bool isAdd)
{
	TimeManager &manager = GetInstance();
	manager.Remove(id);
	auto note = std::make_shared<TimeNote>();
	note->mIsAdd = isAdd;
	note->mEndEvent.Add(std::move(endfun));
	note->mUpdataEvent.Add(std::move(fun));
	note->startTime = GetCurrentTimeUnix();
	note->totelTime = note->leftTime = total;
	note->timeid = std::move(id);
	manager.timeNotes.push_back(std::move(note));
}

double TimeManager::GetCurrentTimeUnix()
{
	return Time::Game();
}

std::int64_t TimeManager::GetLeftTimeById(std::string_view id) const
{
	if (auto note = GetTimeDataById(id))
		return std::int64_t(note->leftTime);
	return id == TimeEventDef::Event_Time ? ServerClock::GetWallTimeS() : 0;
}

std::shared_ptr<TimeNote> TimeManager::GetTimeDataById(std::string_view id) const
{
	auto place = std::ranges::find(timeNotes, id, [](const auto &note) -> std::string_view { return note->timeid; });
	return place == timeNotes.end() ? nullptr : *place;
}

void TimeManager::Remove(std::string_view id)
{
	std::erase(timeNotes, GetTimeDataById(id));
}

void TimeManager::AddEvent(std::string_view id, EventTime fun)
{
	if (auto note = GetTimeDataById(id))
		note->mUpdataEvent.Add(std::move(fun));
}

void TimeManager::RemoveEvent(std::string_view id, const EventTime &fun)
{
	if (auto note = GetTimeDataById(id))
		note->mUpdataEvent.Remove(fun);
}

void TimeManager::AddEndEvent(std::string_view id, EventTime fun)
{
	if (auto note = GetTimeDataById(id))
		note->mEndEvent.Add(std::move(fun));
}

void TimeManager::RemoveEndEvent(std::string_view id, const EventTime &fun)
{
	if (auto note = GetTimeDataById(id))
		note->mEndEvent.Remove(fun);
}

void TimeManager::PassTime(double seconds)
{
	for (const auto &note : timeNotes) {
		note->startTime -= seconds;
		if (note->mIsAdd)
			note->Adding(seconds);
	}
	for (auto &[id, data] : mTimeDic) {
		const std::uint32_t passed = std::uint32_t(seconds), early = std::min(data.startTime, passed);
		data.startTime -= early;
		data.totelTime -= std::min(data.totelTime, passed - early);
	}
}

std::int64_t TimeManager::GetLeftTimeByUUID(std::string_view id) const
{
	auto place = mTimeDic.find(id);
	if (place == mTimeDic.end())
		return 0;
	const Timedata &data = place->second;
	return std::int64_t(data.startTime) + data.totelTime - std::int64_t(Time::Game());
}

void TimeManager::OnFixedStep()
{
	for (std::size_t i = 0; i < timeNotes.size();) {
		std::shared_ptr<TimeNote> note = timeNotes[i];
		if (!note->mIsAdd && note->IsComplete()) {
			timeNotes.erase(timeNotes.begin() + i);
			continue;
		}
		if (note->mIsAdd)
			note->Adding(Time::FixedStep);
		else
			CountDown(*note);
		i++;
	}
}

// Counts whole seconds only, so that labels change once a second.
void TimeManager::CountDown(TimeNote &note)
{
	note.leftTime = std::max(0.0, note.totelTime - int(Time::Game() - note.startTime));
	if (note.IsComplete())
		note.mEndEvent.Raise(note.timeid, 0);
	else
		note.DoEvent();
}
