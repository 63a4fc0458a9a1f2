#pragma once

#include "engine/PerRun.h"

// The question what the makers of the ads may know; so far without its window.
struct FenroGDPRTipScript {
	// By law this player has to be asked.
	inline static PerRun<bool> IsShowGDPRTip;

	static void Open();
};
