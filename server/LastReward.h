#pragma once

#include "server/Request.h"

// Keeps the last reward that each device of a player has taken. If the answer was lost, the device asks again after its
// next sign-in, and gets the same answer once more. Any other device is refused, as the reward is taken.

// Stores the request with its answer. Call it as soon as the answer is complete, for each reward that can be taken only
// once.
void KeepReward(Request &request);
// Sends this device its last reward once more, if it asks for the same one after a new sign-in. Returns false when
// there is nothing to repeat. `isTakenToday` says that this is a daily reward, and that today's has been taken: then
// only an answer of today is repeated, as an earlier one was for the reward of another day.
bool RepeatReward(Request &request, bool isTakenToday = false);
