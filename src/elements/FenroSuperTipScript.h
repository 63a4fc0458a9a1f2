#pragma once

#include "engine/Component.h"

// A short line over the board that rises above what it praises, fades, and goes. Windows cover it.
class FenroSuperTipScript : public Component {
public:
	void SetDisplay(float delay, float duration);

private:
	// Clear of what is praised, and of other tips that still rise. Near the upper edge there is only room below.
	Vec3 FreePlace() const;
	void TweenFinish();

	float above = 75; // how far above the place the line begins to rise

	DESCRIBED(FenroSuperTipScript, Component)
};
