#pragma once

#include "windows/FenroUI.h"

// The window that says that something will come in a later version.
class FenroStaytunedScript : public FenroUI {
public:
	static void Open() { UIRootCacheManager::GetFunc<FenroStaytunedScript>(); }

	DESCRIBED(FenroStaytunedScript, FenroUI)
};
