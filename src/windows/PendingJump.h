#pragma once

#include "engine/PerRun.h"

// Where the player wants to go once he is back on the home screen (CoinInfoPanel::ExecuteJumpToFunction), by its number
// in the table "FunctionOpen"; -1 for nowhere. It is not saved.
inline PerRun<int> pendingJump = -1;
