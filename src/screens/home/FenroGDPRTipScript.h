#pragma once

#include "engine/PerRun.h"

// The question what the makers of the ads may know.
struct FenroGDPRTipScript {
	// By law this player has to be asked.
	inline static PerRun<bool> IsShowGDPRTip;
};
