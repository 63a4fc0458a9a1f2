#pragma once

#include <compare>
#include <cstdint>
#include <string>

// A date and time of day, as a clock on the wall shows them. The object does not know its time zone: the code that
// keeps it says in which zone it is. The time is counted in steps of 100 ns from the beginning of year 1.
class DateTime {
public:
	static constexpr std::int64_t TicksPerSecond = 10'000'000;

	DateTime() = default;
	explicit DateTime(std::int64_t ticks) : mTicks(ticks) {}
	DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

	// Return the time by the device's clock, in its own time zone and in UTC.
	static DateTime Now() { return UtcNow().ToLocal(); }
	static DateTime UtcNow();
	// 1970-01-01, from which servers count.
	static DateTime UnixStart() { return DateTime(621355968000000000); }

	// Returns the seconds of a clock that nobody can set, and that goes on while the machine sleeps. Only differences
	// mean anything.
	static double Uptime();

	// Converts UTC to the device's time zone, with the summer time of that day.
	DateTime ToLocal() const;
	// Adds a time, rounded to the whole millisecond.
	DateTime PlusMilliseconds(double milliseconds) const;
	DateTime PlusSeconds(double seconds) const { return PlusMilliseconds(seconds * 1000); }
	double SecondsSince(DateTime other) const { return double(mTicks - other.mTicks) / TicksPerSecond; }

	std::int64_t Ticks() const { return mTicks; }
	int Year() const;
	int Month() const;
	int Day() const;
	int DayOfWeek() const; // 0 is Sunday
	int Hour() const { return mTicks / TicksPerSecond / 3600 % 24; }
	int Minute() const { return mTicks / TicksPerSecond / 60 % 60; }
	int Second() const { return mTicks / TicksPerSecond % 60; }
	int Millisecond() const { return mTicks / 10'000 % 1000; }
	// Returns a text like "2022-05-01 13:05:09".
	std::string ToText() const;

	auto operator<=>(const DateTime &) const = default;

	// For tests: sets the clock to this moment in UTC. From then on the clock advances with the frames only, and local
	// time is always `zoneSeconds` ahead of UTC. Without arguments, SetClock returns to the device's clock.
	static void SetClock(DateTime utc, int zoneSeconds = 0);
	static void SetClock();
	static void PassSleep(double seconds); // moves the clock and the uptime on, without a frame

private:
	std::int64_t mTicks = 0;
};
