#pragma once

#include "engine/Math.h"

#include <span>
#include <vector>

// How something flies from one place to another.
enum class BezierType {
	Missile, // never the same way twice
	Curve,   // in a bow
	Curve1,  // past its goal and around it
};

// Curves on which things fly: coins into the bar, rewards into the bag, elements onto the board.
struct Bezier {
	// The place at t on the curve of these control points. Below 0 that is its start, and above 1 its end.
	static Vec3 GetPointAtTime(float t, std::span<const Vec3> points);
	// The direction of the curve there; it is longer where the curve is faster.
	static Vec3 GetDirectionAtTime(float t, std::span<const Vec3> points);

	// Control points from a start to an end, which is missed at random, by up to `miss` along each axis.
	static std::vector<Vec3> SetStartAndEndPos(Vec3 start, Vec3 end, BezierType type, float miss = 0);
	static Vec3 GetRandomControl(Vec3 position, float distance);

	// The same on a smooth curve that goes through all of these points, each part of it in the same time.
	static Vec2 GetPointAtTimeByFixedPoint(float t, std::span<const Vec2> points);
	static Vec2 GetDirectionAtTimeByFixedPoint(float t, std::span<const Vec2> points);
};
