#pragma once

#include "engine/Math.h"

#include <span>

// Curves on which things fly: coins into the bar, rewards into the bag, elements onto the board.
struct Bezier {
	// The place at t, from 0 to 1, on the curve of these control points. Before its start and after its end it rests.
	static Vec3 GetPointAtTime(float t, std::span<const Vec3> points);
};
