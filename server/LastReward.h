#pragma once

#include "server/Request.h"

// The last reward of each device of a player. If the answer was lost, the device asks again after its next sign-in, and
// gets the same answer once more. Any other device is refused, as the reward is taken.

// To be called when the request has just been answered, with a reward that can be taken only once.
void KeepReward(Request &request);
// Repeats this device's last answer in place of a refusal. False when there is nothing to repeat. When a daily reward
// has been taken today, only an answer of today is repeated, as an earlier one was another gift.
bool RepeatReward(Request &request, bool isTakenToday = false);
