#pragma once

#include "engine/Component.h"

// The sign that the game waits for its server. It comes by itself: the tweens of the template first darken the screen,
// then show the wheel. Should an answer never come, it goes by itself, too, and says so.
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
