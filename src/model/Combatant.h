#pragma once

#include <string>

// Somebody who takes part in a fight, or waits for one, and his chance to win.
struct Combatant {
	int Id = 0;
	std::string Name;
	std::string Job;
	float SuccessRate = 0;
	enum State { JoinIn, Wait } State = JoinIn;
};
