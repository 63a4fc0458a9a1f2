#pragma once

#include "engine/PerRun.h"

// The player is somewhere else for a good reason, signing in or watching a video, and may be away for long.
inline PerRun<bool> isCallSDKing;
