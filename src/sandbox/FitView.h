#pragma once

#include "engine/Component.h"

// Keeps the same part of the ground in view, whatever the shape of the screen. Belongs on the object of the camera.
class FitView : public Component {
protected:
	void OnFrame() override;

private:
	float width = 17.75f;
	float height = 10;

	DESCRIBED(FitView, Component)
};
