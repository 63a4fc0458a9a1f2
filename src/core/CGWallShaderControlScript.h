#pragma once

#include "engine/Component.h"
#include "engine/motion/Curve.h"

#include <string>

// Drives one number of its object's material along a curve: a wall dissolves, a figure lights up.
class CGWallShaderControlScript : public Component {
public:
	// Restarts the curve. "_Alpha" (fades away) and "_FillPhase" (flashes once) have their own curves; other properties
	// follow the template's.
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
