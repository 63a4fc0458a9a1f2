#pragma once

#include <cstdlib>

// This machine stands elsewhere for as long as it lives, or until it goes on. The zone is written as in the variable
// TZ: "<+14>-14" is 14 hours ahead of the world's clock.
class TimeZoneOf {
public:
	explicit TimeZoneOf(const char *zone) { GoTo(zone); }
	~TimeZoneOf() { unsetenv("TZ"); }
	TimeZoneOf(const TimeZoneOf &) = delete;

	void GoTo(const char *zone) { setenv("TZ", zone, 1); }
};
