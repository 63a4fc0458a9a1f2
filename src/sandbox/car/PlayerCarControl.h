#pragma once

#include "engine/Camera.h"
#include "engine/physics/SphereCast.h"
#include "sandbox/car/SimpleCarController.h"

// Steers the car by the keys A and D or the arrows. It always goes ahead, or backwards while both are held.
class PlayerCarControl : public Component {
public:
	// Slows the car down when something stands right in front of it.
	void CheckFront();

protected:
	void OnStart() override;
	void OnFrame() override;

private:
	void Steer();

	Ref<SimpleCarController> simpleCarController;
	LayerSet layer{MaskOf({"Default"})};
	Ref<Object> checkFrontPoint; // at the car's nose
	bool avoidTurnRight = false, avoidTurnLeft = false;
	bool forward = true;
	float steerInput = 0;

	DESCRIBED(PlayerCarControl, Component)
};
