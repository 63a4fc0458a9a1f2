#include "sandbox/tank/BrickContact.h"

#include "engine/input/Cast.h"

#include <algorithm>
#include <cmath>

Quat bricks::HeadingOf(Vec2 stick)
{
	const int degrees = glm::degrees(std::atan2(double(std::abs(stick.y)), double(stick.x)));
	return FromEuler({0, stick.y < 0 ? degrees : -degrees, 0});
}

Quat bricks::HeadingAlong(Vec3 way)
{
	return FromEuler({0, glm::degrees(-std::atan2(way.z, way.x)), 0});
}

std::vector<Ref<Collider>> bricks::Touching(Vec3 middle, float radius)
{
	return OverlapSphere(middle, radius, MaskOf({"Brick"}));
}

Vec3 bricks::PushOut(Vec3 body, Vec3 contact, float radius)
{
	const Vec3 away = (body - contact) * Vec3(1, 0, 1);
	const float distance = glm::length(away);
	if (distance == 0)
		return body;
	return body + away * (std::min(distance, std::clamp(radius - distance, 0.f, radius)) / distance);
}

Vec3 bricks::Reflect(Vec3 way, Vec3 body, Vec3 contact)
{
	const Vec3 away = (body - contact) * Vec3(1, 0, 1);
	if (glm::length(away) == 0)
		return -way; // the contact lies at the body's centre
	return glm::reflect(way, glm::normalize(away));
}
