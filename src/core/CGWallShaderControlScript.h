#pragma once

#include "engine/Component.h"
#include "engine/motion/Curve.h"

#include <string>

// Drives one number of its object's material along a curve: a wall dissolves, a figure lights up.
class CGWallShaderControlScript : public Component {
public:
	// Begins to change a property: "_FillPhase" flashes once, "_Alpha" fades away. Any other property follows the
	// template's curve, or the one of the last call; if there is neither, it fades away, too.
	void StartControl(const std::string &strPropertyName, float fSpeed);

protected:
	void OnFixedStep() override;

private:
	Curve mControlCurve;
	std::string mControlPropertyName = "_DissolveThreshold";
	float mSpeed = 1;
	float fTime = 0;

	DESCRIBED(CGWallShaderControlScript, Component)
};
