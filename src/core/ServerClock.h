#pragma once

#include "engine/DateTime.h"
#include "engine/PerRun.h"

#include <cstdint>

// The server's clock, by which everything is measured that goes on while the game is closed. Its answers set it, and it
// goes on with the frames (LoginManager).
struct ServerClock {
	// Since 1970, by UTC.
	static std::int64_t GetServerTimeMs() { return m_ServerTimeMS; }
	static int GetServerTimeS() { return int(GetServerTimeMs() / 1000); }
	// The same in the device's time zone.
	static DateTime GetDateTime() { return DateTime::UnixStart().PlusMilliseconds(GetServerTimeMs()).ToLocal(); }

	inline static PerRun<std::int64_t> m_ServerTimeMS;
};
