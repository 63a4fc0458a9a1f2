#include "engine/Noise.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <cmath>
#include <cstdint>

namespace {
// Returns the dot product of the corner's gradient (a random direction) and the vector from the corner to the point.
float Rise(Vec2 corner, Vec2 point)
{
	std::uint32_t mixed = std::uint32_t(int(corner.x)) * 0x8da6b343u ^ std::uint32_t(int(corner.y)) * 0xd8163841u;
	mixed = (mixed ^ mixed >> 13) * 0x5bd1e995u;
	mixed ^= mixed >> 15;
	const float direction = float(mixed % 3600) / 3600 * 6.2831853f;
	return glm::dot(Vec2(std::cos(direction), std::sin(direction)), point - corner);
}
}

float PerlinNoise(Vec2 point)
{
	const Vec2 corner = glm::floor(point), way = point - corner;
	const Vec2 share = way * way * way * (way * (way * 6.0f - 15.0f) + 10.0f);
	const float below = glm::mix(Rise(corner, point), Rise(corner + Vec2(1, 0), point), share.x);
	const float above = glm::mix(Rise(corner + Vec2(0, 1), point), Rise(corner + Vec2(1, 1), point), share.x);
	constexpr float highest = 0.70710678f;
	return glm::clamp(0.5f + glm::mix(below, above, share.y) / highest / 2, 0.0f, 1.0f);
}
