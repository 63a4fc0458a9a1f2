#pragma once

#include "engine/Math.h"

// Smooth chance: a hilly surface over the plane, from 0 to 1. Near points have near values, and the same point always
// has the same; points some units apart know nothing of each other.
float PerlinNoise(Vec2 point);
