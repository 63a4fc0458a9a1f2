#include "engine/MeshRenderer.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"

DESCRIBE(MeshRenderer, size, pivot, isStanding, repeat)

Rect MeshRenderer::LocalArea() const
{
	const Vec2 lowest = -pivot * size;
	return {lowest.x, lowest.y, lowest.x + size.x, lowest.y + size.y};
}

void MeshRenderer::OnDraw(const DrawContext &context)
{
	const Placement at = isStanding ? context.Standing(GetObject()) : context.Lying(GetObject());
	const Rect area = LocalArea();
	if (!context.Sees(at, area))
		return;
	const Vec2 offset = material.textureOffset - glm::floor(material.textureOffset);
	context.list.Add(context.OrderOf(GetObject(), sortingOrder), at, area, material.texture, BrushIn(context),
		{offset.x, offset.y, offset.x + repeat.x, offset.y + repeat.y});
}
