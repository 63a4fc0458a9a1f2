#pragma once

#include "engine/Math.h"

#include <span>
#include <vector>

// The kinds of paths on which something flies from one place to another.
enum class BezierType {
	Missile, // different each time
	Curve,   // in an arc
	Curve1,  // beyond the end, and around it
};

// Curves on which things fly: coins into the bar, rewards into the bag, elements onto the board.
struct Bezier {
	// Returns the point at t, from 0 to 1, on the curve of these control points. A t outside is taken as 0 or 1.
	static Vec3 GetPointAtTime(float t, std::span<const Vec3> points);
	// Returns the direction of the curve at t. The vector is longer where the curve is faster.
	static Vec3 GetDirectionAtTime(float t, std::span<const Vec3> points);

	// Returns the control points of a curve from start to end. The end is missed at random, by up to `miss` along each
	// axis.
	static std::vector<Vec3> SetStartAndEndPos(Vec3 start, Vec3 end, BezierType type, float miss = 0);
	static Vec3 GetRandomControl(Vec3 position, float distance);

	// Return the point and the direction at t on a smooth curve through all of these points. Each part between two
	// points takes the same time.
	static Vec2 GetPointAtTimeByFixedPoint(float t, std::span<const Vec2> points);
	static Vec2 GetDirectionAtTimeByFixedPoint(float t, std::span<const Vec2> points);
};
