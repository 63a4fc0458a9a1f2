#pragma once

#include "engine/Component.h"

// On the bubble over a block: a touch there is a tap on the block.
class TimerOutputClickableEvent : public Component {
private:
	void Trigger();

	DESCRIBED(TimerOutputClickableEvent, Component)
};
