#pragma once

#include "config/WelfareFactory.h"
#include "garden/BoardCounters.h"

#include <string_view>

// The way through a timed activity (eActivityType). Each step on it has a reward for all, and one more for those who
// have the activity's pass.

// Where a player stands.
struct TrackPlace {
	int reached = 0;   // steps
	int taken = 0;     // rewards, from the first step on
	int passTaken = 0; // those of the pass
	bool hasPass = false;
};

// What there is to do at one step.
struct TrackStep {
	bool isTaken = false;
	bool canBeTaken = false;
	bool isPassTaken = false;
	bool canPassBeTaken = false;

	bool HasReward() const { return canBeTaken || canPassBeTaken; }
};
TrackStep StepAt(const TrackPlace &place, int step);

// The counter of an activity's experience. All festivals share one.
ePropId ExpCounterOf(int activity);
// The activity that a counter belongs to; 0 when it belongs to none. For the counter that all festivals share, it is
// the festival that runs now, or -1.
int ActivityOf(ePropId expCounter);
// How far the player is now.
StepProgress ProgressIn(int activity);
// How many steps lie between two values of the activity's experience counter.
int StepsBetween(int activity, int before, int now);

// Whether a note of the player is missing, or from another round of the activity. It is then set to the current round,
// which is known by its end.
bool IsNewRound(std::string_view note, int secondsLeft);

// What a step brings in the moment in which it is reached (LevelRewards): energy, or diamonds at the end of a festival.
constexpr int StepBonus = 25;
bool IsFestivalDone(int activity);
