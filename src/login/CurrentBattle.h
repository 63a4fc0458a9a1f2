#pragma once

#include "engine/PerRun.h"

// The battle that the player is in, or on his way to, as the server has announced it. Only the older game has battles.
struct CurrentBattle {
	int rule = 1;       // GSProto::RoomGameRule
	int secondRule = 0; // GSProto::GameSecondType
	int level = -1;     // that is played; 0 once the player is home again
	int lastLevel = -1;
	bool isAgainstComputer = false;
	bool isInArena = false;
	bool isMoveBanned = false;
	bool isGuidePending = false; // the battle of the tutorial is still to come, or running
	bool isGuideOver = false;
	bool isGuide = false; // this battle is the tutorial's
};
inline PerRun<CurrentBattle> currentBattle;
