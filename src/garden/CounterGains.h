#pragma once

#include "config/Currencies.h"

// Called by BoardCounters at each gain, so that levels and steps of activities bring their rewards at once
// (model/LevelRewards). The first value from the server is no gain.
inline void (*onCounterGain)(ePropId id, int before, int now) = nullptr;
