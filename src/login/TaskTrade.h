#pragma once

#include "engine/PerRun.h"

// Whether the player may exchange a task of the day without paying. The server sends this with the tasks.
inline PerRun<bool> isTaskTradeFree;
