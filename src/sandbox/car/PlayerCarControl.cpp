#include "sandbox/car/PlayerCarControl.h"

#include "engine/input/Touches.h"

DESCRIBE(PlayerCarControl, layer, checkFrontPoint, avoidTurnRight, avoidTurnLeft, CheckFront)

void PlayerCarControl::OnStart()
{
	simpleCarController = GetObject().Get<SimpleCarController>();
}

void PlayerCarControl::OnFrame()
{
	Steer();
	simpleCarController->Drive(forward, steerInput);
}

void PlayerCarControl::Steer()
{
	const bool turnLeft = Input::IsHeld('a'), turnRight = Input::IsHeld('d');
	forward = !(turnLeft && turnRight);
	if (forward)
		steerInput = int(turnRight) - int(turnLeft);
}

void PlayerCarControl::CheckFront()
{
	avoidTurnRight = avoidTurnLeft = false;
	simpleCarController->maxSpeed = 60;
	const Vec3 nose = checkFrontPoint->Position();
	const std::optional<SphereHit> hit = CastSphere({nose, checkFrontPoint->Forward()}, 2, layer.mask, 30);
	if (!hit)
		return;
	const Vec3 toHit = hit->point - nose, back = glm::reflect(toHit, hit->normal);
	(glm::cross(toHit, Vec3(back.x, 0, back.z)).y >= 0 ? avoidTurnRight : avoidTurnLeft) = true;
	simpleCarController->maxSpeed = 30;
}
