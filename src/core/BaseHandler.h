#pragma once

#include "engine/Object.h"

// What EVENT_LOAD_BASE carries: nothing yet. Nobody raises that event.
struct EventArgs_LoadBase {};

// Stands on the player's base in the older battle modes, and remembers whether it is being made larger.
class BaseHandler : public Component {
public:
	EventArgs_LoadBase m_BaseParam;
	bool m_bUpgrading = false;
	float GetTweenScale() const { return mTweenScale; }

private:
	float mTweenScale = 1;
	Ref<Object> m_BaseObj;
	Ref<Object> m_UpgradeHint;

	DESCRIBED(BaseHandler, Component)
};
