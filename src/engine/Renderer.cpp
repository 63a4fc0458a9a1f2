#include "engine/Renderer.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"

DESCRIBE(Renderer, sortingOrder, material)

Vec2 Renderer::WorldSize() const
{
	const Rect area = LocalArea();
	return {area.Width() * glm::length(GetObject().DirectionToWorld({1, 0, 0})),
		area.Height() * glm::length(GetObject().DirectionToWorld(LocalUp()))};
}

void Renderer::SetSortingOrder(const Object &tree, int order)
{
	for (const Ref<Renderer> &renderer : tree.GetAllBelow<Renderer>(true))
		renderer->sortingOrder = order;
}

void Renderer::AddToSortingOrder(const Object &tree, int added)
{
	for (const Ref<Renderer> &renderer : tree.GetAllBelow<Renderer>(true))
		renderer->sortingOrder += added;
}

Brush Renderer::BrushIn(const DrawContext &context, Color color) const
{
	Brush brush = material.GetBrush();
	brush.color = brush.color * color * context.tint;
	brush.color.a *= context.alpha;
	brush.clip = material.Area() ? Common(context.clip, context.ToScreen(*material.Area())) : context.clip;
	return brush;
}
