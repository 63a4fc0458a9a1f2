#pragma once

#include "core/QVMonoSignleton.h"

// The stack of open screens.
class UIRootCacheManager : public QVMonoSignleton<UIRootCacheManager> {
public:
	// Closes all at once; so far none can be opened.
	void Initlize() {}

	DESCRIBED(UIRootCacheManager, Component)
};
