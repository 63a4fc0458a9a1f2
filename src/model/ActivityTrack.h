#pragma once

#include "config/WelfareFactory.h"
#include "garden/BoardCounters.h"

#include <string_view>

// The reward track of a timed activity (eActivityType). Each step has a reward for everybody, and another one for those
// who have bought the activity's pass.

// How far a player has come on a track.
struct TrackPlace {
	int reached = 0;   // steps reached
	int taken = 0;     // rewards taken, counted from the first step
	int passTaken = 0; // rewards of the pass taken
	bool hasPass = false;
};

// Which rewards of one step are taken, or can be taken.
struct TrackStep {
	bool isTaken = false;
	bool canBeTaken = false;
	bool isPassTaken = false;
	bool canPassBeTaken = false;

	bool HasReward() const { return canBeTaken || canPassBeTaken; }
};
TrackStep StepAt(const TrackPlace &place, int step);

// Returns the counter of an activity's experience. All festivals share one.
ePropId ExpCounterOf(int activity);
// Returns the activity whose experience a counter holds; 0 when there is none. For the counter that all festivals
// share, returns the running festival, or -1.
int ActivityOf(ePropId expCounter);
// Returns the player's current progress on an activity's track.
StepProgress ProgressIn(int activity);
// Returns how many steps lie between two values of the activity's experience counter.
int StepsBetween(int activity, int before, int now);

// Returns whether this is the first call with this note (see PlayerNotes) in the current round of an activity. The note
// keeps the end of the round.
bool IsNewRound(std::string_view note, int secondsLeft);

// The bonus that each step gives as soon as it is reached (LevelRewards): energy, or diamonds at the end of a festival.
constexpr int StepBonus = 25;
bool IsFestivalDone(int activity);
