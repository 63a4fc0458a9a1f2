#pragma once

#include "core/QVMonoSignleton.h"

// The stack of open screens.
class UIRootCacheManager : public QVMonoSignleton<UIRootCacheManager> {
public:
	// Closes all at once.
	void Initlize() {}

	DESCRIBED(UIRootCacheManager, Component)
};
