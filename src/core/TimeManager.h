#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Handler of a timer: gets its name and the seconds left.
using EventTime = Handler<const std::string &, double>;

// The names of the timers of the player's data.
struct TimeEventDef {
	static constexpr char Event_Time[] = "Event_Time"; // ServerClock::GetWallTimeS, unless a timer has that name
	static constexpr char Event_TokenLeftTime[] = "Event_TokenLeftTime";
	static constexpr char Event_HealthyExpireTime[] = "Event_HealthyExpireTime";
	static constexpr char Event_HealthyResumeLeftTime[] = "Event_HealthyResumeLeftTime";
};

// One timer. It counts down to zero, or up without end.
struct TimeNote {
	bool IsComplete() const { return leftTime <= 0; }
	void Adding(double seconds) { leftTime += seconds; }
	// Calls the handlers of mUpdataEvent, while time is left.
	void DoEvent();

	bool mIsAdd = false;                                 // whether the timer counts up
	Multicast<const std::string &, double> mEndEvent;    // called once, when a countdown reaches zero
	Multicast<const std::string &, double> mUpdataEvent; // called at each step while a countdown has time left
	double startTime = 0;                                // in game time
	double totelTime = 0;
	double leftTime = 0; // seconds left; or, when the timer counts up, the seconds it has reached
	std::string timeid;
};

// A period of game time, in whole seconds. See TimeManager::AddTimeDic.
struct Timedata {
	std::uint32_t startTime = 0;
	std::uint32_t endTime = 0;
	std::uint32_t totelTime = 0;
};

// Timers by name, in seconds of game time. They continue when the scene changes, and stand still while the time scale
// is 0.
class TimeManager : public QVMonoSignleton<TimeManager> {
public:
	// Starts a timer. `fun` is called at each step of a countdown, `endfun` at its end; a countdown that starts at 0
	// ends without calling them. A timer of the same name is replaced, and its handlers are not called.
	static void Register(std::string id, double total, EventTime endfun = {}, EventTime fun = {}, bool isAdd = false);

	// Returns the whole seconds left or, when the timer counts up, reached; 0 when there is no such timer.
	std::int64_t GetLeftTimeById(std::string_view id) const;
	// Returns null when there is no such timer.
	std::shared_ptr<TimeNote> GetTimeDataById(std::string_view id) const;
	void Remove(std::string_view id);

	// Returns the game time in seconds, by which the timers run. It begins at the start of the game.
	static double GetCurrentTimeUnix();

	// Advances all timers and periods by time that has passed without frames, while the game was in the background.
	void PassTime(double seconds);

	// Add and remove further handlers for the steps of a timer, or for its end. Nothing happens when there is no such
	// timer.
	void AddEvent(std::string_view id, EventTime fun);
	void RemoveEvent(std::string_view id, const EventTime &fun);
	void AddEndEvent(std::string_view id, EventTime fun);
	void RemoveEndEvent(std::string_view id, const EventTime &fun);

	// Stores a period under a name. No handler is called at its end; GetLeftTimeByUUID returns its seconds left, which
	// are negative afterwards.
	void AddTimeDic(std::string id, Timedata data) { mTimeDic.insert_or_assign(std::move(id), data); }
	std::int64_t GetLeftTimeByUUID(std::string_view id) const;

protected:
	void OnFixedStep() override;

private:
	static void CountDown(TimeNote &note);

	std::vector<std::shared_ptr<TimeNote>> timeNotes; // in the order of Register; handlers may change the list
	std::map<std::string, Timedata, std::less<>> mTimeDic;

	DESCRIBED(TimeManager, Component)
};
