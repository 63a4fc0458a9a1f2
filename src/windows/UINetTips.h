#pragma once

#include "engine/Component.h"

// The sign that the game waits for its server. It comes by itself: the tweens of the template first darken the screen,
// then show the wheel.
class UINetTips : public Component {
public:
	void SetDisplay(bool isShow);

private:
	Ref<Object> mTips; // filled in by the template

	DESCRIBED(UINetTips, Component)
};
