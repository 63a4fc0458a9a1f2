#include "engine/DateTime.h"

#include "engine/Time.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>
#include <optional>

using namespace std::chrono;

namespace {
constexpr std::int64_t TicksPerDay = 86400 * DateTime::TicksPerSecond;
constexpr sys_days FirstDay = year(1) / January / 1;

struct HandDrivenClock {
	DateTime begin;
	double real; // Time::Real at `begin`
	int zoneSeconds;
	double uptime; // DateTime::Uptime at `begin`
};
std::optional<HandDrivenClock> handDriven;

sys_days DayOf(DateTime moment)
{
	return FirstDay + days(moment.Ticks() / TicksPerDay);
}

year_month_day DateOf(DateTime moment)
{
	return DayOf(moment);
}

std::int64_t ZoneSeconds(DateTime utc)
{
	if (handDriven)
		return handDriven->zoneSeconds;
	const std::time_t time = (utc.Ticks() - DateTime::UnixStart().Ticks()) / DateTime::TicksPerSecond;
	std::tm parts{};
	tzset(); // the machine's time zone may have changed
	localtime_r(&time, &parts);
	return parts.tm_gmtoff;
}
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
{
	const sys_days date = std::chrono::year(year) / month / day;
	mTicks = (date - FirstDay).count() * TicksPerDay + (hour * 3600 + minute * 60 + second) * TicksPerSecond;
}

DateTime DateTime::UtcNow()
{
	if (handDriven)
		return handDriven->begin.PlusSeconds(Time::Real() - handDriven->real);
	const auto sinceUnixStart = duration_cast<nanoseconds>(system_clock::now().time_since_epoch());
	return DateTime(UnixStart().mTicks + sinceUnixStart.count() / 100);
}

double DateTime::Uptime()
{
	if (handDriven)
		return handDriven->uptime + Time::Real() - handDriven->real;
	timespec time{};
	clock_gettime(CLOCK_BOOTTIME, &time);
	return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

DateTime DateTime::ToLocal() const
{
	return DateTime(mTicks + ZoneSeconds(*this) * TicksPerSecond);
}

DateTime DateTime::PlusMilliseconds(double milliseconds) const
{
	// A number from outside may have any value; the calendar ends with the year 9999.
	static const DateTime last(9999, 12, 31, 23, 59, 59);
	const double ticks = double(mTicks) + milliseconds * 10'000;
	if (!(ticks > 0))
		return {};
	if (ticks > double(last.mTicks))
		return last;
	return DateTime(mTicks + std::llround(milliseconds) * 10'000);
}

int DateTime::Year() const
{
	return int(DateOf(*this).year());
}

int DateTime::Month() const
{
	return unsigned(DateOf(*this).month());
}

int DateTime::Day() const
{
	return unsigned(DateOf(*this).day());
}

int DateTime::DayOfWeek() const
{
	return weekday(DayOf(*this)).c_encoding();
}

std::string DateTime::ToText() const
{
	char text[64];
	std::snprintf(
		text, sizeof(text), "%04d-%02d-%02d %02d:%02d:%02d", Year(), Month(), Day(), Hour(), Minute(), Second());
	return text;
}

void DateTime::SetClock(DateTime utc, int zoneSeconds)
{
	handDriven = {utc, Time::Real(), zoneSeconds, Uptime()};
}

void DateTime::SetClock()
{
	handDriven.reset();
}

void DateTime::PassSleep(double seconds)
{
	SetClock(UtcNow().PlusSeconds(seconds), ZoneSeconds(UtcNow()));
	handDriven->uptime += seconds;
}
