#pragma once

#include "engine/Component.h"

// Keeps the same part of the ground in the view of the camera beside it, whatever the shape of the screen.
class FitView : public Component {
protected:
	void OnFrame() override;

private:
	float width = 17.75f;
	float height = 10;

	DESCRIBED(FitView, Component)
};
