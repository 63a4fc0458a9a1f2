#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"

#include <vector>

class Collider;

// How the tank and its shells move among bricks: flat over the ground, by rules of their own. Everything moves along
// its own x axis.
namespace bricks {
// The way that a stick points: up on the screen is +z, in whole degrees.
Quat HeadingOf(Vec2 stick);
Quat HeadingAlong(Vec3 way);

// All bricks that a ball touches.
std::vector<Ref<Collider>> Touching(Vec3 middle, float radius);
// The place to which a body is pushed that came too near to a point.
Vec3 PushOut(Vec3 body, Vec3 contact, float radius);
// The way on after it has bounced off a point.
Vec3 Reflect(Vec3 way, Vec3 body, Vec3 contact);
}
