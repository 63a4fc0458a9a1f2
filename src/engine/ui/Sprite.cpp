#include "engine/ui/Sprite.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/draw/Atlas.h"

DESCRIBE(Sprite, sprite, fill, isGrey)

void Sprite::SetSprite(std::string_view name)
{
	sprite = AtlasSprite::Find(name);
}

std::string_view Sprite::SpriteName() const
{
	return sprite ? std::string_view(sprite->name) : std::string_view();
}

Vec2 Sprite::Size() const
{
	const Vec2 own = sprite ? Vec2(sprite->width, sprite->height) : Vec2(0);
	return {size.x != 0 ? size.x : own.x, size.y != 0 ? size.y : own.y};
}

void Sprite::OnDraw(const DrawContext &context)
{
	if (!sprite || fill <= 0)
		return;
	const Rect area = LocalArea();
	const Placement at = context.Standing(GetObject());
	Brush brush{.color = {color.r, color.g, color.b, context.alpha},
		.look = isGrey ? Look::Grey : Look::Normal,
		.clip = context.clip};
	if (fill < 1) {
		const float from = at.At({area.left, 0}).x, to = at.At({area.left + area.Width() * fill, 0}).x;
		brush.clip.left = glm::max(brush.clip.left, glm::min(from, to));
		brush.clip.right = glm::min(brush.clip.right, glm::max(from, to));
	}
	context.list.Add(context.order, at, area, *sprite, brush);
}
