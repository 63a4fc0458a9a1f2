#include "engine/WorldSprite.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/draw/Atlas.h"

DESCRIBE(WorldSprite, sprite, color, size, pivot)

void WorldSprite::SetSprite(std::string_view name)
{
	sprite = AtlasSprite::Find(name);
	material.texture = {};
}

void WorldSprite::SetTexture(const Texture &texture)
{
	sprite = nullptr;
	material.texture = texture;
}

Vec2 WorldSprite::Size() const
{
	const Vec2 own =
		sprite ? Vec2(sprite->width, sprite->height) : Vec2(material.texture.Width(), material.texture.Height());
	return {size.x != 0 ? size.x : own.x / UnitsPerWorldUnit, size.y != 0 ? size.y : own.y / UnitsPerWorldUnit};
}

Rect WorldSprite::LocalArea() const
{
	const Vec2 full = Size(), lowest = -pivot * full;
	return {lowest.x, lowest.y, lowest.x + full.x, lowest.y + full.y};
}

void WorldSprite::OnDraw(const DrawContext &context)
{
	const DrawOrder order = context.OrderOf(GetObject(), sortingOrder);
	const Placement at = context.Standing(GetObject());
	const Rect area = LocalArea();
	if (!sprite) {
		context.list.Add(order, at, area, material.texture, BrushIn(context, color));
		return;
	}
	constexpr float units = UnitsPerWorldUnit;
	context.list.Add(order, {at.origin, at.right / units, at.up / units},
		{area.left * units, area.bottom * units, area.right * units, area.top * units}, *sprite,
		BrushIn(context, color));
}
