#pragma once

#include "engine/Component.h"

// A short line over the board that rises from where it stands, fades, and goes.
class FenroSuperTipScript : public Component {
public:
	void SetDisplay(float delay, float duration);

private:
	void TweenFinish();

	DESCRIBED(FenroSuperTipScript, Component)
};
