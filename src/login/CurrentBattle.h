#pragma once

#include "engine/PerRun.h"

// The battle that the player is in, or is about to enter, as the server has announced it. Only the older game modes
// have battles.
struct CurrentBattle {
	int rule = 1;       // GSProto::RoomGameRule
	int secondRule = 0; // GSProto::GameSecondType
	int level = -1;     // the level that is played; 0 once the player is home again
	int lastLevel = -1;
	bool isAgainstComputer = false;
	bool isInArena = false;
	bool isMoveBanned = false;
	bool isGuidePending = false; // whether the tutorial's battle is still to come, or running
	bool isGuideOver = false;
	bool isGuide = false; // whether this is the tutorial's battle
};
inline PerRun<CurrentBattle> currentBattle;
