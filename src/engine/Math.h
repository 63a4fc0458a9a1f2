#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

// The few value types that the whole program shares. Space is left-handed with y up; the board lies on the x-z plane.
// Angles are in degrees.
using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Quat = glm::quat;
using Mat4 = glm::mat4;

// A colour. Its parts run from 0 to 1; alpha is not premultiplied.
struct Color {
	float r = 1, g = 1, b = 1, a = 1;

	bool operator==(const Color &) const = default;
};

inline Color operator*(Color one, Color other)
{
	return {one.r * other.r, one.g * other.g, one.b * other.b, one.a * other.a};
}

// A rectangle by its corners. On the screen and in the UI y grows upwards, so bottom is the smaller value.
struct Rect {
	float left = 0, bottom = 0, right = 0, top = 0;

	float Width() const { return right - left; }
	float Height() const { return top - bottom; }
	Vec2 Centre() const { return {(left + right) / 2, (bottom + top) / 2}; }
	bool Empty() const { return right <= left || top <= bottom; }
	bool Contains(Vec2 point) const { return point.x >= left && point.x < right && point.y >= bottom && point.y < top; }
	bool operator==(const Rect &) const = default;
};

// Returns the intersection of two rectangles, which is empty where they do not meet.
inline Rect Common(const Rect &one, const Rect &other)
{
	return {glm::max(one.left, other.left), glm::max(one.bottom, other.bottom), glm::min(one.right, other.right),
		glm::min(one.top, other.top)};
}

// Returns the smallest rectangle that contains both. An empty one is ignored.
inline Rect Around(const Rect &one, const Rect &other)
{
	if (one.Empty() || other.Empty())
		return one.Empty() ? other : one;
	return {glm::min(one.left, other.left), glm::min(one.bottom, other.bottom), glm::max(one.right, other.right),
		glm::max(one.top, other.top)};
}

// Converts angles to a rotation about z first, then x, then y. +90 about y turns +z to +x.
Quat FromEuler(Vec3 degrees);
Vec3 ToEuler(Quat rotation);
