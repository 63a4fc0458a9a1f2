#pragma once

#include "windows/FenroUI.h"

// Says that what the player asked for is still to come.
class FenroStaytunedScript : public FenroUI {
public:
	static void Open() { UIRootCacheManager::GetFunc<FenroStaytunedScript>(); }

	DESCRIBED(FenroStaytunedScript, FenroUI)
};
