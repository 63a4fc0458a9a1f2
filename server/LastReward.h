#pragma once

#include "server/Request.h"

// What each device of a player was given last. If the answer was lost, the device asks again after its next sign-in,
// and gets the same once more. Everybody else is refused: he comes too late.

// The request has just been answered, with a reward that is there once.
void KeepReward(Request &request);
// In place of a refusal. False when there is nothing to repeat. What can be had anew each day is given once a day: if
// it has been taken today, only an answer of today is repeated, for that of an earlier day is another gift.
bool RepeatReward(Request &request, bool isTakenToday = false);
