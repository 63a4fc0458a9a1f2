#pragma once

#include "engine/Math.h"

// Where a straight line leaves a rectangle, and where it goes when it bounces. The view over the board moves by the
// first one: towards a hand at the edge of the screen, or to a panel that is partly outside.
namespace Global {
// Where the line from the middle of a rectangle through a point leaves it: how far a point lies outside is the distance
// from there. For the middle itself it is the middle.
inline Vec2 IntersectionWithRayFromCenter(const Rect &r, Vec2 p)
{
	const Vec2 centre = r.Centre(), ray = p - centre;
	if (ray == Vec2(0))
		return centre;
	const Vec2 reach = Vec2(r.Width(), r.Height()) / 2.0f / glm::abs(ray);
	return centre + ray * glm::min(reach.x, reach.y);
}

// The direction in which something that moves along d bounces off a surface. The normal n has the length 1.
inline Vec3 computeReflectionDirection(Vec3 d, Vec3 n)
{
	return d - 2 * glm::dot(d, n) * n;
}
}
