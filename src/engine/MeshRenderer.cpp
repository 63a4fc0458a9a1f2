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
	const Vec2 offset = material.textureOffset - glm::floor(material.textureOffset);
	context.list.Add(context.OrderOf(GetObject(), sortingOrder),
		isStanding ? context.Standing(GetObject()) : context.Lying(GetObject()), LocalArea(), material.texture,
		BrushIn(context), {offset.x, offset.y, offset.x + repeat.x, offset.y + repeat.y});
}
