#include "packer/Shape.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace packer {

namespace {
// Returns the square of a point's distance from a line segment, since only the nearest of many segments needs the root.
double SegmentDistance(float x, float y, float ax, float ay, float bx, float by)
{
	float dx = bx - ax, dy = by - ay;
	float length = dx * dx + dy * dy;
	float part = length > 0 ? std::clamp(((x - ax) * dx + (y - ay) * dy) / length, 0.0f, 1.0f) : 0;
	return SquareOf(x - ax - dx * part, y - ay - dy * part);
}

Area AreaOf(const std::vector<float> &points)
{
	Area area{points[0], points[1], points[0], points[1]};
	for (std::size_t i = 2; i < points.size(); i += 2) {
		area.left = std::min(area.left, points[i]);
		area.right = std::max(area.right, points[i]);
		area.top = std::min(area.top, points[i + 1]);
		area.bottom = std::max(area.bottom, points[i + 1]);
	}
	return area;
}
}

Shape Shape::Scaled(float scale) const
{
	if (scale == 1)
		return *this;
	return {{mArea.left * scale, mArea.top * scale, mArea.right * scale, mArea.bottom * scale},
		[distance = mDistance, scale](float x, float y) { return distance(x / scale, y / scale) * scale; }};
}

Shape Shape::Moved(float right, float down) const
{
	return {{mArea.left + right, mArea.top + down, mArea.right + right, mArea.bottom + down},
		[distance = mDistance, right, down](float x, float y) { return distance(x - right, y - down); }};
}

Shape Shape::Turned(float degrees) const
{
	if (degrees == 0)
		return *this;
	const float angle = degrees * std::numbers::pi_v<float> / 180, cosine = std::cos(angle), sine = std::sin(angle);
	const float x = mArea.MiddleX(), y = mArea.MiddleY();
	const float wide = mArea.right - x, high = mArea.bottom - y;
	const float newWide = std::abs(wide * cosine) + std::abs(high * sine);
	const float newHigh = std::abs(wide * sine) + std::abs(high * cosine);
	return {{x - newWide, y - newHigh, x + newWide, y + newHigh}, [=, distance = mDistance](float px, float py) {
				const float dx = px - x, dy = py - y;
				return distance(x + dx * cosine + dy * sine, y + dy * cosine - dx * sine);
			}};
}

Shape Shape::Swept(float down) const
{
	return {{mArea.left, mArea.top, mArea.right, mArea.bottom + down}, [distance = mDistance, down](float x, float y) {
				float nearest = distance(x, y - down);
				for (float way = 0; way < down; way++)
					nearest = std::min(nearest, distance(x, y - way));
				return nearest;
			}};
}

Shape Box(float left, float top, float width, float height, float round)
{
	round = std::min({round, width / 2, height / 2});
	return {{left, top, left + width, top + height}, [=](float x, float y) {
				float dx = std::abs(x - left - width / 2) - width / 2 + round;
				float dy = std::abs(y - top - height / 2) - height / 2 + round;
				return Length(std::max(dx, 0.0f), std::max(dy, 0.0f)) + std::min(std::max(dx, dy), 0.0f) - round;
			}};
}

Shape Oval(float x, float y, float radiusX, float radiusY)
{
	return {{x - radiusX, y - radiusY, x + radiusX, y + radiusY}, [=](float px, float py) {
				float dx = (px - x) / radiusX, dy = (py - y) / radiusY;
				float length = Length(dx, dy);
				float slope = Length(dx / radiusX, dy / radiusY);
				return slope > 0 ? length * (length - 1) / slope : -std::min(radiusX, radiusY);
			}};
}

Shape Polygon(std::vector<float> points)
{
	const Area area = AreaOf(points);
	return {area, [points = std::move(points)](float x, float y) {
				double nearest = 1e18;
				bool isInside = false;
				for (std::size_t i = 0, j = points.size() - 2; i < points.size(); j = i, i += 2) {
					nearest =
						std::min(nearest, SegmentDistance(x, y, points[i], points[i + 1], points[j], points[j + 1]));
					if ((points[i + 1] > y) != (points[j + 1] > y) &&
						x < (points[j] - points[i]) * (y - points[i + 1]) / (points[j + 1] - points[i + 1]) + points[i])
						isInside = !isInside;
				}
				const float distance = std::sqrt(nearest);
				return isInside ? -distance : distance;
			}};
}

Shape Star(float x, float y, float outer, float inner, int spikes)
{
	std::vector<float> points;
	for (int i = 0; i < spikes * 2; i++) {
		const float angle = std::numbers::pi_v<float> * i / spikes;
		const float radius = i % 2 ? inner : outer;
		points.push_back(x + radius * std::sin(angle));
		points.push_back(y - radius * std::cos(angle));
	}
	// The area is centred on the given middle, even with an odd number of spikes.
	return {{x - outer, y - outer, x + outer, y + outer}, Polygon(std::move(points))};
}

Shape Stroke(std::vector<float> points, float width)
{
	const Area area = AreaOf(points).Wider(width / 2);
	return {area, [points = std::move(points), width](float x, float y) {
				double nearest = 1e18;
				for (std::size_t i = 2; i < points.size(); i += 2)
					nearest = std::min(
						nearest, SegmentDistance(x, y, points[i - 2], points[i - 1], points[i], points[i + 1]));
				return float(std::sqrt(nearest)) - width / 2;
			}};
}

std::vector<float> Smooth(const std::vector<float> &points, bool isClosed)
{
	constexpr int steps = 8;
	const int count = points.size() / 2;
	auto at = [&](int i, int axis) {
		i = isClosed ? (i + count) % count : std::clamp(i, 0, count - 1);
		return points[i * 2 + axis];
	};
	std::vector<float> curve;
	for (int i = 0; i < (isClosed ? count : count - 1); i++) {
		for (int step = 0; step < steps; step++) {
			float t = float(step) / steps;
			for (int axis = 0; axis < 2; axis++) {
				float a = at(i - 1, axis), b = at(i, axis), c = at(i + 1, axis), d = at(i + 2, axis);
				curve.push_back(b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a))));
			}
		}
	}
	if (!isClosed)
		curve.insert(curve.end(), points.end() - 2, points.end());
	return curve;
}

}
