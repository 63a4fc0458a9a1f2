#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <vector>

class Collider;

// How the tank and its shells move among bricks: flat over the ground, by rules of their own. Everything moves along
// its own x axis.
namespace bricks {
// Returns the rotation towards where a stick points, in whole degrees. Up on the screen is +z.
Quat HeadingOf(Vec2 stick);
Quat HeadingAlong(Vec3 way);

// Returns all bricks that a sphere touches.
std::vector<Ref<Collider>> Touching(Vec3 middle, float radius);
// Returns the place to which a body is pushed when it has come nearer to a point than its radius.
Vec3 PushOut(Vec3 body, Vec3 contact, float radius);
// Returns the direction in which a body goes on after it has bounced off a point.
Vec3 Reflect(Vec3 way, Vec3 body, Vec3 contact);
}
