#include "engine/ui/Panel.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"

#include <vector>

DESCRIBE(Panel, alpha, depth, sortingOrder, clipCentre, clipSize, clipOffset)

namespace {
// The panels that are shown, the last one on top. Each reserves numbers for some panels inside it. When the drawing
// order has no number left, the shown panels are renumbered.
constexpr int Room = 8;
constexpr int HighestNumber = 4000;
std::vector<Panel *> shown;
}

Vec2 Panel::ClipOffset() const
{
	if (!mHome)
		return clipOffset;
	const Vec3 scale = GetObject().LocalScale();
	const Vec2 moved = Vec2(GetObject().LocalPosition()) - *mHome;
	return {scale.x != 0 ? -moved.x / scale.x : 0, scale.y != 0 ? -moved.y / scale.y : 0};
}

Rect Panel::Region() const
{
	const Vec2 centre = clipCentre + ClipOffset(), half = clipSize / 2.f;
	return {centre.x - half.x, centre.y - half.y, centre.x + half.x, centre.y + half.y};
}

void Panel::KeepRegion()
{
	mHome = Vec2(GetObject().LocalPosition());
}

void Panel::OnEnabled()
{
	mNumber = shown.empty() ? 1 : shown.back()->mNumber + 1;
	shown.push_back(this);
	if (mNumber == HighestNumber)
		for (std::size_t i = 0; i < shown.size(); i++)
			shown[i]->mNumber = i + 1;
}

void Panel::OnDisabled()
{
	std::erase(shown, this);
}

void Panel::OnDrawBelow(DrawContext &context)
{
	context.alpha *= alpha;
	if (context.order.panel != 0 && sortingOrder == 0) {
		context.order.panel += 1 + depth; // inside a window the depth only counts there
	} else {
		context.order.panel = mNumber * Room;
		if (sortingOrder)
			context.order.sorting = sortingOrder;
		if (depth)
			context.order.panelDepth = depth;
	}
	context.order.widgetDepth = 0;
	if (!IsClipping())
		return;
	const Placement at = context.Standing(GetObject());
	const Rect region = Region();
	const Vec2 one = at.At({region.left, region.bottom}), other = at.At({region.right, region.top});
	const Vec2 lowest = glm::min(one, other), highest = glm::max(one, other);
	context.clip = Common(context.clip, {lowest.x, lowest.y, highest.x, highest.y});
}
