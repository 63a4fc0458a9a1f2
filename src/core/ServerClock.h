#pragma once

#include "engine/DateTime.h"
#include "engine/PerRun.h"

#include <algorithm>
#include <cstdint>

// The server's clock. It measures everything that goes on while the game is closed. The server's answers set it, and
// LoginManager advances it in each frame.
struct ServerClock {
	// The time since 1970 in UTC.
	static std::int64_t GetServerTimeMs() { return m_ServerTimeMS; }
	static std::int64_t GetServerTimeS() { return GetServerTimeMs() / 1000; }
	// Returns the seconds until a moment, in seconds since 1970; 0 once it has come.
	static int SecondsUntil(std::int64_t time) { return int(std::max<std::int64_t>(0, time - GetServerTimeS())); }
	// Returns the server's time in the device's time zone.
	static DateTime GetDateTime() { return DateTime::UnixStart().PlusMilliseconds(GetServerTimeMs()).ToLocal(); }

	// Seconds since 1970 in the server's local time. Midnight there brings new tasks, goods and offers.
	static std::int64_t GetWallTimeS() { return GetServerTimeMs() / 1000 + m_TimeZone * 3600; }
	static int GetTimeToMidnightS() { return Day - int(GetWallTimeS() % Day); }
	static constexpr int Day = 86400; // seconds

	inline static PerRun<std::int64_t> m_ServerTimeMS;
	inline static PerRun<int> m_TimeZone; // the server's time zone in hours; comes with the account
};
