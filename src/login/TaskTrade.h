#pragma once

#include "engine/PerRun.h"

// Whether the player may change a task of the day for another one without paying. The server says so with the tasks.
inline PerRun<bool> isTaskTradeFree;
