#include "engine/ui/Sprite.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/draw/Atlas.h"

DESCRIBE(Sprite, sprite, fill)

void Sprite::SetSprite(std::string_view name)
{
	sprite = AtlasSprite::Find(name);
	if (size.x == 0 || size.y == 0)
		SizeChanged();
}

std::string_view Sprite::SpriteName() const
{
	return sprite ? std::string_view(sprite->name) : std::string_view();
}

Vec2 Sprite::OwnSize() const
{
	return sprite ? Vec2(sprite->width, sprite->height) : Vec2(0);
}

void Sprite::OnDraw(const DrawContext &context)
{
	if (!sprite || fill <= 0)
		return;
	const Rect area = LocalArea();
	const Placement at = context.Standing(GetObject());
	Brush brush = BrushIn(context);
	if (fill < 1) {
		const float from = at.At({area.left, 0}).x, to = at.At({area.left + area.Width() * fill, 0}).x;
		brush.clip.left = glm::max(brush.clip.left, glm::min(from, to));
		brush.clip.right = glm::min(brush.clip.right, glm::max(from, to));
	}
	context.list.Add(context.order, at, area, *sprite, brush);
}
