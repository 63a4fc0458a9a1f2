#include "engine/ui/Panel.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"

DESCRIBE(Panel, alpha, depth, sortingOrder, clipCentre, clipSize, clipOffset)

namespace {
// Later panels cover earlier ones of the same depth. The order has room for so many; then it begins again.
constexpr int MostPanels = 30000;
int lastNumber = 0;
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

void Panel::OnCreated()
{
	mNumber = lastNumber = lastNumber % MostPanels + 1;
}

void Panel::OnDrawBelow(DrawContext &context)
{
	context.alpha *= alpha;
	if (sortingOrder)
		context.order.sorting = sortingOrder;
	context.order.panelDepth = depth;
	context.order.panel = mNumber;
	context.order.widgetDepth = 0;
	if (!IsClipping())
		return;
	const Placement at = context.Standing(GetObject());
	const Rect region = Region();
	const Vec2 one = at.At({region.left, region.bottom}), other = at.At({region.right, region.top});
	const Vec2 lowest = glm::min(one, other), highest = glm::max(one, other);
	context.clip = Common(context.clip, {lowest.x, lowest.y, highest.x, highest.y});
}
