#pragma once

#include "engine/Component.h"

// A short line of praise that rises over the board, fades and disappears. Windows cover it.
class FenroSuperTipScript : public Component {
public:
	void SetDisplay(float delay, float duration);

private:
	// Finds a place where the line covers neither what is praised nor another line. Near the upper edge there is only
	// room below.
	Vec3 FreePlace() const;
	void TweenFinish();

	float above = 75; // how far above the place the line begins to rise

	DESCRIBED(FenroSuperTipScript, Component)
};
