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
	// The place at t, from 0 to 1, on the curve of these control points. Before its start and after its end it rests.
	static Vec3 GetPointAtTime(float t, std::span<const Vec3> points);
	// Which way it goes there; the faster, the longer.
	static Vec3 GetDirectionAtTime(float t, std::span<const Vec3> points);

	// Control points from a start to an end, which is missed by up to so much.
	static std::vector<Vec3> SetStartAndEndPos(Vec3 start, Vec3 end, BezierType type, float miss = 0);
	static Vec3 GetRandomControl(Vec3 position, float distance);

	// The same on a smooth curve that goes through all of these points, each part of it in the same time.
	static Vec2 GetPointAtTimeByFixedPoint(float t, std::span<const Vec2> points);
	static Vec2 GetDirectionAtTimeByFixedPoint(float t, std::span<const Vec2> points);
};
