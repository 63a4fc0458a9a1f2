#pragma once

#include <cstdlib>

// Gives this machine another time zone while this object lives; GoTo changes it again. The zone is written as in the
// variable TZ: "<+14>-14" is 14 hours ahead of UTC.
class TimeZoneOf {
public:
	explicit TimeZoneOf(const char *zone) { GoTo(zone); }
	~TimeZoneOf() { unsetenv("TZ"); }
	TimeZoneOf(const TimeZoneOf &) = delete;

	void GoTo(const char *zone) { setenv("TZ", zone, 1); }
};
