#pragma once

#include "engine/Math.h"

// Returns smooth noise from 0 to 1, like the height of a hilly surface over the plane. Near points have similar values,
// and a point always has the same one; points some units apart are independent.
float PerlinNoise(Vec2 point);
