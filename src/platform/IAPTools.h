#pragma once

#include "core/QVMonoSignleton.h"

// Buys things for real money.
class IAPTools : public QVMonoSignleton<IAPTools> {
public:
	// So far nothing can be bought.
	void Init();
	bool mInited = false;

	DESCRIBED(IAPTools, Component)
};
