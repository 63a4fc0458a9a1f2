#pragma once

#include "core/QVMonoSignleton.h"
#include "engine/PerRun.h"

#include <cstdint>

// Sees to the connection: zones, sign-in, keeping it alive.
class LoginManager : public QVMonoSignleton<LoginManager> {
public:
	// Asks the server no more whether it is still there; so far it never asks.
	void StopPingTick() {}

	// The server's clock, since 1970 by UTC. Its answers set it, and it goes on with the frames.
	static std::int64_t GetServerTimeMs() { return m_ServerTimeMS; }
	static int GetServerTimeS() { return int(GetServerTimeMs() / 1000); }
	inline static PerRun<std::int64_t> m_ServerTimeMS;

	DESCRIBED(LoginManager, Component)
};
