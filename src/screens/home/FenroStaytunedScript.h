#pragma once

#include "ui/FenroUI.h"

#include <string_view>

// Says that what the player asked for is still to come.
class FenroStaytunedScript : public FenroUI {
public:
	static void Open() { UIRootCacheManager::GetFunc<FenroStaytunedScript>(); }
	// Behind a control that leads to something that has not been built: the log says what.
	static void OpenInsteadOf(std::string_view what);

	DESCRIBED(FenroStaytunedScript, FenroUI)
};
