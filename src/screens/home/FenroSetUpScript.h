#pragma once

#include "engine/PerRun.h"

// The settings; so far without their window.
struct FenroSetUpScript {
	// The player is somewhere else for a good reason, signing in or watching a video, and may be away for long.
	inline static PerRun<bool> isCallSDKing;
};
