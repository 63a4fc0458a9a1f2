#pragma once

#include "engine/Math.h"

#include <optional>

// A straight line into the scene, such as the one below a finger.
struct Ray {
	Vec3 origin{0};
	Vec3 direction{0, 0, 1}; // of length 1

	Vec3 At(float distance) const { return origin + direction * distance; }

	// Returns where the ray meets the ground, the plane y = 0, from either side. Returns nothing when it runs parallel
	// to the ground or away from it.
	std::optional<Vec3> OnGround() const
	{
		if (glm::abs(direction.y) < 1e-6f)
			return {};
		const float distance = -origin.y / direction.y;
		if (distance < 0)
			return {};
		return At(distance);
	}
};
