#pragma once

#include "engine/Component.h"

// Helps a player who has touched nothing for a while, and may not know how to go on: three elements in view that he
// could combine now swell for a moment, again and again. GuideManager creates this component.
class IdleHelp : public Component {
protected:
	void OnFrame() override;

private:
	double mWaits = 0; // seconds for which the player has paused, less some for each help

	DESCRIBED(IdleHelp, Component)
};
