#include "core/Bezier.h"

#include "engine/Random.h"

#include <algorithm>
#include <stdexcept>

namespace {
template <class Point>
Point PointAt(float t, std::span<const Point> points)
{
	if (points.empty())
		throw std::out_of_range("a curve without points");
	t = std::clamp(t, 0.0f, 1.0f);
	std::vector<Point> between(points.begin(), points.end());
	for (std::size_t left = between.size() - 1; left > 0; left--)
		for (std::size_t i = 0; i < left; i++)
			between[i] = glm::mix(between[i], between[i + 1], t);
	return between[0];
}

constexpr float nearby = 0.05f;
}

Vec3 Bezier::GetPointAtTime(float t, std::span<const Vec3> points)
{
	return PointAt(t, points);
}

Vec3 Bezier::GetDirectionAtTime(float t, std::span<const Vec3> points)
{
	return GetPointAtTime(t + nearby, points) - GetPointAtTime(t - nearby, points);
}

std::vector<Vec3> Bezier::SetStartAndEndPos(Vec3 start, Vec3 end, BezierType type, float miss)
{
	end = GetRandomControl(end, miss);
	const float distance = glm::distance(start, end);
	const Vec3 above(0, distance / 2, 0);
	const Vec3 early = glm::mix(start, end, 1 / 3.0f) + above, late = glm::mix(start, end, 2 / 3.0f) + above;
	switch (type) {
	case BezierType::Missile:
		return {start, GetRandomControl(early, distance / 4), GetRandomControl(late, distance / 4), end};
	case BezierType::Curve:
		return {start, early, late, end};
	default:
		return {start, end + above, end + (end - start), end - above, end};
	}
}

Vec3 Bezier::GetRandomControl(Vec3 position, float distance)
{
	return position + distance * Vec3(RandomFloat(-1, 1), RandomFloat(-1, 1), RandomFloat(-1, 1));
}

Vec2 Bezier::GetPointAtTimeByFixedPoint(float t, std::span<const Vec2> points)
{
	if (points.size() < 2)
		return PointAt(t, points);
	const int last = int(points.size()) - 1;
	const float way = std::clamp(t, 0.0f, 1.0f) * last;
	const int from = std::min(int(way), last - 1);
	// As in a Catmull-Rom spline, the tangent at each point is parallel to the line between its neighbours.
	auto slope = [&](int i) { return (points[std::min(i + 1, last)] - points[std::max(i - 1, 0)]) / 6.0f; };
	const Vec2 part[] = {
		points[from], points[from] + slope(from), points[from + 1] - slope(from + 1), points[from + 1]};
	return PointAt<Vec2>(way - from, part);
}

Vec2 Bezier::GetDirectionAtTimeByFixedPoint(float t, std::span<const Vec2> points)
{
	return GetPointAtTimeByFixedPoint(t + nearby, points) - GetPointAtTimeByFixedPoint(t - nearby, points);
}
