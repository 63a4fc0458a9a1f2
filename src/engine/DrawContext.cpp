#include "engine/DrawContext.h"

#include "engine/Object.h"

#include <cmath>

Vec3 CameraView::ToScreen(Vec3 point) const
{
	const Vec3 from = point - place;
	return {centre + Direction(from), glm::dot(from, forward)};
}

Vec3 CameraView::ToWorld(Vec3 pixel) const
{
	return place + right * ((pixel.x - centre.x) / unit) + up * ((pixel.y - centre.y) / unit) + forward * pixel.z;
}

Placement DrawContext::Standing(const Object &object) const
{
	const Mat4 &world = object.WorldMatrix();
	return {Vec2(view.ToScreen(Vec3(world[3]))), view.Direction(Vec3(world[0])), view.Direction(Vec3(world[1]))};
}

Placement DrawContext::Lying(const Object &object) const
{
	const Mat4 &world = object.WorldMatrix();
	return {Vec2(view.ToScreen(Vec3(world[3]))), view.Direction(Vec3(world[0])), view.Direction(Vec3(world[2]))};
}

bool DrawContext::Sees(const Placement &at, const Rect &area) const
{
	const Vec2 middle = at.At(area.Centre()) - view.centre;
	const Vec2 reach =
		(glm::abs(at.right) * std::abs(area.Width()) + glm::abs(at.up) * std::abs(area.Height())) / 2.f + view.centre;
	return std::abs(middle.x) <= reach.x && std::abs(middle.y) <= reach.y;
}

DrawOrder DrawContext::OrderOf(const Object &object, int sortingOrder) const
{
	DrawOrder own = sortingOrder ? DrawOrder{.sorting = sortingOrder} : order;
	own.distance = view.ToScreen(Vec3(object.WorldMatrix()[3])).z;
	return own;
}

Rect DrawContext::ToScreen(const Rect &area) const
{
	const Vec2 one = Vec2(view.ToScreen({area.left, area.bottom, 0}));
	const Vec2 other = Vec2(view.ToScreen({area.right, area.top, 0}));
	const Vec2 lowest = glm::min(one, other), highest = glm::max(one, other);
	return {lowest.x, lowest.y, highest.x, highest.y};
}
