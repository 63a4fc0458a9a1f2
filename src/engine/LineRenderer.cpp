#include "engine/LineRenderer.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/Time.h"

#include <algorithm>

DESCRIBE(LineRenderer, points, width, repeats)
DESCRIBE(TrailRenderer, seconds, Clear)

void LineRenderer::OnDraw(const DrawContext &context)
{
	const int last = int(points.size()) - 1;
	auto at = [&](int i) { return Vec2(context.view.ToScreen(points[std::clamp(i, 0, last)])); };
	// The vector from a point of the line to the edge of the band. It is perpendicular to the line from the previous
	// point to the next, so that the pieces meet.
	auto edge = [&](int i) {
		const Vec2 way = at(i + 1) - at(i - 1);
		const float length = glm::length(way);
		return length > 0 ? Vec2(-way.y, way.x) * (width / 2 * context.view.unit / length) : Vec2(0);
	};
	const DrawOrder order = context.OrderOf(GetObject(), sortingOrder);
	for (int i = 0; i < last; i++) {
		const Vec2 corners[4] = {at(i) - edge(i), at(i + 1) - edge(i + 1), at(i + 1) + edge(i + 1), at(i) + edge(i)};
		const float begin = float(i) / last, end = float(i + 1) / last;
		const Rect part = repeats ? Rect{0, 0, 1, 1} : Rect{begin, 0, end, 1};
		context.list.Add(order, corners, material.texture, BrushIn(context, {1, 1, 1, Visibility(end)}), part);
	}
}

Rect LineRenderer::LocalArea() const
{
	if (points.empty())
		return {};
	Vec2 lowest(GetObject().ToLocal(points[0])), highest = lowest;
	for (const Vec3 point : points) {
		const Vec2 local(GetObject().ToLocal(point));
		lowest = glm::min(lowest, local);
		highest = glm::max(highest, local);
	}
	return {lowest.x, lowest.y, highest.x, highest.y};
}

void TrailRenderer::Clear()
{
	points.clear();
	mPassed.clear();
}

void TrailRenderer::OnLate()
{
	const auto old = std::ranges::lower_bound(mPassed, Time::Game() - seconds) - mPassed.begin();
	points.erase(points.begin(), points.begin() + old);
	mPassed.erase(mPassed.begin(), mPassed.begin() + old);
	points.push_back(GetObject().Position());
	mPassed.push_back(Time::Game());
}
