#pragma once

#include "config/Currencies.h"

// Hears of what is gained in BoardCounters, in the same moment; levels and steps of activities bring their rewards by
// it (model/LevelRewards). What the server tells of earlier gains is none.
inline void (*onCounterGain)(ePropId id, int before, int now) = nullptr;
