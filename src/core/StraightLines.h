#pragma once

#include "engine/Math.h"

// Finds where a straight line leaves a rectangle, and how it bounces off a surface. The view over the board uses the
// former to move towards a hand at the edge of the screen, or to a panel that is partly outside.
namespace Global {
// Returns where the line from the middle of a rectangle through p crosses the rectangle's edge. The distance from there
// to p is how far p lies outside. For the middle itself, returns the middle.
inline Vec2 IntersectionWithRayFromCenter(const Rect &r, Vec2 p)
{
	const Vec2 centre = r.Centre(), ray = p - centre;
	if (ray == Vec2(0))
		return centre;
	const Vec2 reach = Vec2(r.Width(), r.Height()) / 2.0f / glm::abs(ray);
	return centre + ray * glm::min(reach.x, reach.y);
}

// Returns the direction in which something that moves along d bounces off a surface with the normal n, of length 1.
inline Vec3 computeReflectionDirection(Vec3 d, Vec3 n)
{
	return d - 2 * glm::dot(d, n) * n;
}
}
