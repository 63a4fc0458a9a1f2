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

// The counter of its experience. All festivals share one.
ePropId ExpCounterOf(int activity);
// The other way round. 0 or less for any other counter, and while no festival runs.
int ActivityOf(ePropId expCounter);
// How far the player is now.
StepProgress ProgressIn(int activity);
// Steps that lie between two figures of that counter.
int StepsBetween(int activity, int before, int now);

// An activity comes again, so its end tells which round this is. Whether the note is of another one; from then on it is
// of this one.
bool IsNewRound(std::string_view note, int secondsLeft);

// What a step brings in the moment in which it is reached (LevelRewards): energy, or diamonds at the end of a festival.
constexpr int StepBonus = 25;
bool IsFestivalDone(int activity);
