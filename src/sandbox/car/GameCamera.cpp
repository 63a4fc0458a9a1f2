#include "sandbox/car/GameCamera.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/World.h"

#include <algorithm>

DESCRIBE(GameCamera, myCamera, oldEffect, followSpeed, maxSize, OpenBlur, CloseBlur, Reset, SetMinSize)

void GameCamera::Active()
{
	minSize = 18;
	CallEvery<&GameCamera::FindPlayer>(0.1f, 0.1f);
}

void GameCamera::FindPlayer()
{
	LogInfo("FindPlayer");
	player = FindObject("Phy_Player_1");
	if (!player)
		return;
	oldPosition = player->Position();
	CancelCalls<&GameCamera::FindPlayer>();
}

void GameCamera::OnFixedStep()
{
	if (player)
		FollowPlayer();
}

void GameCamera::FollowPlayer()
{
	Vec3 target = player->Position();
	if (!oldEffect)
		target += player->Forward() * (kmh * 0.31f);
	target.y = std::max(target.y, 0.f);
	SetPosition(
		oldEffect ? target : KeepInSight(glm::mix(GetObject().Position(), target, Time::FixedStep * followSpeed)));
	CalculateSpeed();
}

// Limits how far the camera looks ahead, so that the car stays in view even in a sharp turn.
Vec3 GameCamera::KeepInSight(Vec3 place) const
{
	const float reach = myCamera->orthographicSize * std::min(Camera::Aspect(), 1.f) * 0.8f;
	const Vec3 ahead = place - player->Position();
	const float distance = glm::length(ahead);
	return distance > reach ? player->Position() + ahead * (reach / distance) : place;
}

void GameCamera::CalculateSpeed()
{
	kmh = glm::distance(oldPosition, player->Position()) * (1 / Time::FixedStep) * 3.6;
	oldPosition = player->Position();
	const float size = std::clamp(minSize + minSize / 120 * kmh, minSize, maxSize);
	myCamera->orthographicSize = glm::mix(myCamera->orthographicSize, size, Time::FixedStep);
}
