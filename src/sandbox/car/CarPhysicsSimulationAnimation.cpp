#include "sandbox/car/CarPhysicsSimulationAnimation.h"

#include "engine/Time.h"
#include "sandbox/View.h"

#include <algorithm>
#include <utility>

DESCRIBE(CarPhysicsSimulationAnimation, carBodyModel, minX, maxX, minZ, maxZ)

void CarPhysicsSimulationAnimation::OnStart()
{
	simpleCarController = GetObject().Get<SimpleCarController>();
	CallEvery<&CarPhysicsSimulationAnimation::CheckVisible>(1, 1);
}

void CarPhysicsSimulationAnimation::CheckVisible()
{
	SetEnabled(view::Shows(GetObject().Position()));
}

void CarPhysicsSimulationAnimation::OnFixedStep()
{
	SimulationX();
	SimulationZ();
}

void CarPhysicsSimulationAnimation::SimulationX()
{
	const float speed = simpleCarController->CurrentSpeed();
	const float gained = speed - std::exchange(lastSpeed, speed);
	TiltTowards(carBodyModelLocalEulerAngles.x, -std::clamp(gained * 2 * maxX, minX, maxX));
}

void CarPhysicsSimulationAnimation::SimulationZ()
{
	TiltTowards(
		carBodyModelLocalEulerAngles.z, std::clamp(simpleCarController->CurrentSteerAngle() * 2 * maxZ, minZ, maxZ));
}

void CarPhysicsSimulationAnimation::TiltTowards(float &angle, float target)
{
	angle = glm::mix(angle, target, 5 * Time::FixedStep);
	carBodyModel->SetLocalAngles(carBodyModelLocalEulerAngles);
}
