#pragma once

#include "engine/Component.h"

// Sets the frame rate to the rate of the fixed steps, so that cars, which move in these steps, move evenly on the
// screen.
class StepFrameRate : public Component {
protected:
	void OnCreated() override;

	DESCRIBED(StepFrameRate, Component)
};
