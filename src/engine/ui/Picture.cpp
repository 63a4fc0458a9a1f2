#include "engine/ui/Picture.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"

DESCRIBE(Picture, texture, part, isGrey)

Vec2 Picture::Size() const
{
	return {
		size.x != 0 ? size.x : texture.Width() * part.Width(), size.y != 0 ? size.y : texture.Height() * part.Height()};
}

void Picture::OnDraw(const DrawContext &context)
{
	if (!texture)
		return;
	context.list.Add(context.order, context.Standing(GetObject()), LocalArea(), texture,
		{.color = {color.r, color.g, color.b, context.alpha},
			.look = isGrey ? Look::Grey : Look::Normal,
			.clip = context.clip},
		part);
}
