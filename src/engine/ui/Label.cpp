#include "engine/ui/Label.h"

#include "engine/Camera.h"
#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/input/Touches.h"

#include <algorithm>
#include <cmath>

DESCRIBE(Label, text, font, fontSize, lineSpacing, align, outline, outlineColor, topColor, bottomColor, isItalic,
	hasMarkup, fitMargin)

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

const TextLayout &Label::Layout() const
{
	mLayout.Set(text, {.size = FittingSize(),
						  .lineSpacing = lineSpacing,
						  .width = size.x,
						  .align = align,
						  .hasMarkup = hasMarkup,
						  .font = font});
	return mLayout;
}

float Label::FittingSize() const
{
	const Ref<Object> parent = fitMargin > 0 && size.x == 0 ? GetObject().Parent() : nullptr;
	const Ref<Widget> above = parent ? parent->Get<Widget>() : nullptr;
	if (!above || text.empty())
		return fontSize;
	mNatural.Set(text, {.size = fontSize, .hasMarkup = hasMarkup, .font = font});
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
	Placement place = context.Standing(GetObject()).Moved(TopLeft());
	if (isItalic) {
		constexpr float Slant = 0.2f;
		place = place.Moved({Slant * Layout().Size().y / 2, 0});
		place.up += place.right * Slant;
	}
	const Color &light = context.tint;
	Brush brush = BrushIn(context);
	// Without the tint: it is passed on separately, so that it also colours marked-up text.
	brush.color = {color.r, color.g, color.b, brush.color.a};
	context.list.Add(context.order, place, Layout(), brush,
		{outline, outlineColor, topColor, bottomColor, {light.r, light.g, light.b, 1}});
}

const std::string *Label::TouchedLink() const
{
	return LinkAt(Input::LastTouchPosition());
}

// Converts a point of the screen to the label's plane, once for each camera that shows the label.
std::vector<Vec2> Label::InOwnPlane(Vec2 position) const
{
	std::vector<Vec2> points;
	for (const Camera *camera : Camera::All())
		if (camera->layers.mask >> GetObject().GetLayer() & 1)
			points.emplace_back(GetObject().ToLocal(camera->ScreenToWorld({position, 0})));
	return points;
}

const std::string *Label::LinkAt(Vec2 position) const
{
	for (const Vec2 point : InOwnPlane(position))
		if (const std::string *link = Layout().LinkAt(point - TopLeft()))
			return link;
	return nullptr;
}

std::vector<TextLayout::Place> Label::Places() const
{
	Vec2 corner = TopLeft();
	if (text.empty()) // the first letter will give it the height of a line
		corner.y += (fontSize + lineSpacing) * (1 - pivot.y);
	std::vector<TextLayout::Place> places = Layout().Places();
	for (TextLayout::Place &place : places)
		place.top += corner;
	return places;
}

TextLayout::Place Label::PlaceAt(Vec2 position) const
{
	const std::vector<Vec2> points = InOwnPlane(position);
	const Vec2 point = points.empty() ? Vec2(0) : points.back();
	// The nearest line counts first, then the nearest place in it.
	auto distance = [&](const TextLayout::Place &place) {
		const float beside = std::abs(place.top.x - point.x);
		const float lines = std::abs(place.top.y - fontSize / 2 - point.y) / fontSize;
		return beside + 1e4f * std::round(lines);
	};
	const std::vector<TextLayout::Place> places = Places();
	return *std::ranges::min_element(places, {}, distance);
}
