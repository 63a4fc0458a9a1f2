#pragma once

#include "sandbox/car/SimpleCarController.h"

// Tilts the visible body of a car: back when it speeds up, forward when it brakes, outwards in a bend. It rests while
// the car is out of sight.
class CarPhysicsSimulationAnimation : public Component {
protected:
	void OnStart() override;
	void OnFixedStep() override;

private:
	void CheckVisible();
	void SimulationX();
	void SimulationZ();
	void TiltTowards(float &angle, float target);

	Ref<Object> carBodyModel;
	float minX = -5, maxX = 5, minZ = -10, maxZ = 10; // degrees
	Ref<SimpleCarController> simpleCarController;
	Vec3 carBodyModelLocalEulerAngles{0};
	float lastSpeed = 0;

	DESCRIBED(CarPhysicsSimulationAnimation, Component)
};
