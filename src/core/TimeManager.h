#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/Handler.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Hears of a timer: its name and the seconds left.
using EventTime = Handler<const std::string &, double>;

// The timers of the player's data.
struct TimeEventDef {
	static constexpr char Event_Time[] = "Event_Time"; // ServerClock::GetWallTimeS, or a timer of that name
	static constexpr char Event_TokenLeftTime[] = "Event_TokenLeftTime";
	static constexpr char Event_HealthyExpireTime[] = "Event_HealthyExpireTime";
	static constexpr char Event_HealthyResumeLeftTime[] = "Event_HealthyResumeLeftTime";
};

// One timer. It counts down to zero, or up without end.
struct TimeNote {
	bool IsComplete() const { return leftTime <= 0; }
	void Adding(double seconds) { leftTime += seconds; }
	// Tells those who follow it, while time is left.
	void DoEvent();

	bool mIsAdd = false;
	Multicast<const std::string &, double> mEndEvent;    // once, at zero
	Multicast<const std::string &, double> mUpdataEvent; // at each step while a countdown has time left
	double startTime = 0;                                // by the clock of the game
	double totelTime = 0;
	double leftTime = 0; // or, when it counts up, what it has reached
	std::string timeid;
};

// A stretch of game time that somebody keeps under a name of their own, in whole seconds.
struct Timedata {
	std::uint32_t startTime = 0;
	std::uint32_t endTime = 0;
	std::uint32_t totelTime = 0;
};

// Timers by name, in seconds of game time. They go on from scene to scene, and stand still while the time scale is 0.
class TimeManager : public QVMonoSignleton<TimeManager> {
public:
	// Replaces a timer of the same name, whose handlers are not called. A countdown that begins at 0 ends without
	// calling its own.
	static void Register(std::string id, double total, EventTime endfun = {}, EventTime fun = {}, bool isAdd = false);

	// Whole seconds left, or reached; 0 when there is no such timer.
	std::int64_t GetLeftTimeById(std::string_view id) const;
	// None when there is no such timer.
	std::shared_ptr<TimeNote> GetTimeDataById(std::string_view id) const;
	void Remove(std::string_view id);

	// Seconds on the clock that they go by. It begins with the game, whatever the calendar says.
	static double GetCurrentTimeUnix();

	// Moves all timers and stretches on by time that has passed without frames, while the game was in the background.
	void PassTime(double seconds);

	// Others may follow a timer, too, or wait for its end. Nothing happens when there is no such timer.
	void AddEvent(std::string_view id, EventTime fun);
	void RemoveEvent(std::string_view id, const EventTime &fun);
	void AddEndEvent(std::string_view id, EventTime fun);
	void RemoveEndEvent(std::string_view id, const EventTime &fun);

	// Stretches of time are only kept, nobody hears of their end. What is over has less than 0 left.
	void AddTimeDic(std::string id, Timedata data) { mTimeDic.insert_or_assign(std::move(id), data); }
	std::int64_t GetLeftTimeByUUID(std::string_view id) const;

protected:
	void OnFixedStep() override;

private:
	static void CountDown(TimeNote &note);

	std::vector<std::shared_ptr<TimeNote>> timeNotes; // first registered first; handlers may change it
	std::map<std::string, Timedata, std::less<>> mTimeDic;

	DESCRIBED(TimeManager, Component)
};
