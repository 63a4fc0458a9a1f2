#include "engine/ui/Picture.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"

DESCRIBE(Picture, texture, part)

void Picture::SetTexture(const Texture &colors, const Texture &alpha)
{
	texture = colors && alpha ? Texture::FromColorAndAlpha(colors, alpha) : colors;
	if (size.x == 0 || size.y == 0)
		SizeChanged();
}

Vec2 Picture::OwnSize() const
{
	return {texture.Width() * part.Width(), texture.Height() * part.Height()};
}

void Picture::OnDraw(const DrawContext &context)
{
	if (texture)
		context.list.Add(context.order, context.Standing(GetObject()), LocalArea(), texture, BrushIn(context), part);
}
