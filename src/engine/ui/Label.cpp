#include "engine/ui/Label.h"

#include "engine/Camera.h"
#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/input/Touches.h"

DESCRIBE(Label, text, fontSize, lineSpacing, align, outline, outlineColor, hasMarkup, fitMargin)

void Label::SetText(std::string newText)
{
	if (text == newText)
		return;
	text = std::move(newText);
	SizeChanged();
}

void Label::SetFontSize(float newSize)
{
	fontSize = newSize;
	SizeChanged();
}

void Label::SetLineSpacing(float newSpacing)
{
	lineSpacing = newSpacing;
	SizeChanged();
}

const TextLayout &Label::Layout() const
{
	mLayout.Set(text,
		{.size = FittingSize(), .lineSpacing = lineSpacing, .width = size.x, .align = align, .hasMarkup = hasMarkup});
	return mLayout;
}

float Label::FittingSize() const
{
	const Ref<Object> parent = fitMargin > 0 && size.x == 0 ? GetObject().Parent() : nullptr;
	const Ref<Widget> above = parent ? parent->Get<Widget>() : nullptr;
	if (!above || text.empty())
		return fontSize;
	mNatural.Set(text, {.size = fontSize, .hasMarkup = hasMarkup});
	const float room = above->Width() - 2 * fitMargin;
	return room > 0 ? fontSize * glm::min(1.f, room / mNatural.Size().x) : fontSize;
}

Vec2 Label::OwnSize() const
{
	return Layout().Size();
}

Vec2 Label::TopLeft() const
{
	const Rect area = LocalArea();
	return {area.left, area.top - (area.Height() - Layout().Size().y) * (1 - pivot.y)};
}

void Label::OnDraw(const DrawContext &context)
{
	if (text.empty())
		return;
	context.list.Add(context.order, context.Standing(GetObject()).Moved(TopLeft()), Layout(), BrushIn(context),
		{outline, outlineColor});
}

const std::string *Label::TouchedLink() const
{
	return LinkAt(Input::LastTouchPosition());
}

const std::string *Label::LinkAt(Vec2 position) const
{
	for (const Camera *camera : Camera::All()) {
		if (!(camera->layers.mask >> GetObject().GetLayer() & 1))
			continue;
		const Vec3 point = GetObject().ToLocal(camera->ScreenToWorld({position, 0}));
		if (const std::string *link = Layout().LinkAt(Vec2(point) - TopLeft()))
			return link;
	}
	return nullptr;
}
