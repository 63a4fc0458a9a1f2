#include "core/Bezier.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

Vec3 Bezier::GetPointAtTime(float t, std::span<const Vec3> points)
{
	if (points.empty())
		throw std::out_of_range("a curve without points");
	t = std::clamp(t, 0.0f, 1.0f);
	std::vector<Vec3> between(points.begin(), points.end());
	for (std::size_t left = between.size() - 1; left > 0; left--)
		for (std::size_t i = 0; i < left; i++)
			between[i] = glm::mix(between[i], between[i + 1], t);
	return between[0];
}
