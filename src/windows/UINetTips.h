#pragma once

#include "engine/Component.h"

// The sign that the game waits for its server. The tweens of its template first darken the screen, then show a wheel.
// If no answer comes, the sign disappears by itself, and the player is told.
class UINetTips : public Component {
public:
	void SetDisplay(bool isShow);
	// Restarts the 30 seconds after which the game gives up waiting.
	void WaitAnew();

private:
	void WaitTime();

	Ref<Object> mTips; // filled in by the template

	DESCRIBED(UINetTips, Component)
};
