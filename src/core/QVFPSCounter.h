#pragma once

#include "engine/Component.h"

// Shows on its object's label how many frames and fixed steps a second has, for developers.
class QVFPSCounter : public Component {
protected:
	void OnFixedStep() override { fixedUpdateTime++; }
	void OnFrame() override;

private:
	void Show(int framesASecond);

	float updateInterval = 0.5f;
	float passed = 0; // seconds since the label was last updated
	int frames = 0;
	int fixedUpdateTime = 0;

	DESCRIBED(QVFPSCounter, Component)
};
