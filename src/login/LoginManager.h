#pragma once

#include "core/QVMonoSignleton.h"

// Sees to the connection: zones, sign-in, keeping it alive.
class LoginManager : public QVMonoSignleton<LoginManager> {
public:
	// Asks the server no more whether it is still there; so far it never asks.
	void StopPingTick() {}

	DESCRIBED(LoginManager, Component)
};
