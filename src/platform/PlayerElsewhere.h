#pragma once

#include "engine/DateTime.h"
#include "engine/PerRun.h"

// Whether the player has left the game for a sign-in or a video, where he may stay for long.
inline PerRun<bool> isCallSDKing;
// When the game last went to the background, by the machine's uptime. After a long time there, it returns to the logo
// scene. Code that has opened another company's window sets this when the player is back, so that his time there does
// not count.
inline PerRun<double> mPauseTime = DateTime::Uptime();
