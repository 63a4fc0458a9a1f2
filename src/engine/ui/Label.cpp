#include "engine/ui/Label.h"

#include "engine/Camera.h"
#include "engine/DrawContext.h"
#include "engine/Object.h"

DESCRIBE(Label, text, fontSize, lineSpacing, align, outline, outlineColor)

const TextLayout &Label::Layout() const
{
	mLayout.Set(text, {.size = fontSize, .lineSpacing = lineSpacing, .width = size.x, .align = align});
	return mLayout;
}

Vec2 Label::Size() const
{
	return Layout().Size();
}

void Label::OnDraw(const DrawContext &context)
{
	const Rect area = LocalArea();
	Brush brush{.color = {color.r, color.g, color.b, context.alpha}, .clip = context.clip};
	const TextEffect effect{outline, outlineColor};
	context.list.Add(
		context.order, context.Standing(GetObject()).Moved({area.left, area.top}), Layout(), brush, effect);
}

const std::string *Label::LinkAt(Vec2 position) const
{
	for (const Camera *camera : Camera::All()) {
		if (!(camera->layers.mask >> GetObject().GetLayer() & 1))
			continue;
		const Vec3 point = GetObject().ToLocal(camera->ScreenToWorld({position, 0}));
		const Rect area = LocalArea();
		if (const std::string *link = Layout().LinkAt({point.x - area.left, point.y - area.top}))
			return link;
	}
	return nullptr;
}
