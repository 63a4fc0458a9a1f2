#pragma once

#include "windows/FenroUI.h"

// Says that something will come in a later version.
class FenroStaytunedScript : public FenroUI {
public:
	static void Open() { UIRootCacheManager::GetFunc<FenroStaytunedScript>(); }

	DESCRIBED(FenroStaytunedScript, FenroUI)
};
