#pragma once

#include "engine/Component.h"

// Gives a scene as many frames a second as fixed steps, so that what drives in steps moves evenly on the screen.
class StepFrameRate : public Component {
protected:
	void OnCreated() override;

	DESCRIBED(StepFrameRate, Component)
};
