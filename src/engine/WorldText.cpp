#include "engine/WorldText.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/WorldSprite.h"

DESCRIBE(WorldText, text, color, font, fontSize, align, pivot, outline, outlineColor)

const TextLayout &WorldText::Layout() const
{
	mLayout.Set(text, {.size = float(fontSize), .align = align, .font = font});
	return mLayout;
}

Rect WorldText::LocalArea() const
{
	const Vec2 full = Layout().Size() / WorldSprite::UnitsPerWorldUnit, lowest = -pivot * full;
	return {lowest.x, lowest.y, lowest.x + full.x, lowest.y + full.y};
}

void WorldText::OnDraw(const DrawContext &context)
{
	if (text.empty())
		return;
	const Placement at = context.Standing(GetObject());
	const Rect area = LocalArea();
	context.list.Add(context.OrderOf(GetObject(), sortingOrder),
		{at.At({area.left, area.top}), at.right / WorldSprite::UnitsPerWorldUnit,
			at.up / WorldSprite::UnitsPerWorldUnit},
		mLayout, BrushIn(context, color), {outline, outlineColor});
}
