#pragma once

#include "engine/Component.h"

// A short line over the board that rises above what it praises, fades, and goes. Windows cover it.
class FenroSuperTipScript : public Component {
public:
	void SetDisplay(float delay, float duration);

private:
	// Below those that still rise here, so that no two lie over each other.
	Vec3 FreePlace() const;
	void TweenFinish();

	DESCRIBED(FenroSuperTipScript, Component)
};
