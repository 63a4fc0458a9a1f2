#pragma once

#include "engine/Math.h"

// Smooth noise: a hilly surface over the plane, from 0 to 1. Near points have similar values, and a point always has
// the same one; points some units apart are independent.
float PerlinNoise(Vec2 point);
