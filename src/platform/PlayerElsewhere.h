#pragma once

#include "engine/DateTime.h"
#include "engine/PerRun.h"

// The player is somewhere else for a good reason, signing in or watching a video, and may be away for long.
inline PerRun<bool> isCallSDKing;
// When the game last went to the background, by the machine's uptime. After a long time there it starts anew from the
// logo scene. Code that has sent the player elsewhere sets this when he is back, so that his time there does not count.
inline PerRun<double> mPauseTime = DateTime::Uptime();
