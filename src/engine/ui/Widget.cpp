#include "engine/ui/Widget.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UIRoot.h"

DESCRIBE(Widget, color, isGrey, depth, pivot, size, left, right, bottom, top)

void FieldText<Anchor>::Read(Anchor &field, std::string_view text, FieldReader &)
{
	float numbers[2];
	ReadNumbers(text, numbers, 2);
	field = {true, numbers[0], numbers[1]};
}

Vec2 Widget::Size() const
{
	if (size.x != 0 && size.y != 0)
		return size;
	const Vec2 own = OwnSize();
	return {size.x != 0 ? size.x : own.x, size.y != 0 ? size.y : own.y};
}

void Widget::SetSize(Vec2 newSize)
{
	if (size == newSize)
		return;
	size = newSize;
	SizeChanged();
}

Rect Widget::LocalArea() const
{
	const Vec2 full = Size(), lowest = -pivot * full;
	return {lowest.x, lowest.y, lowest.x + full.x, lowest.y + full.y};
}

Rect Widget::AreaOfAll(const Object &object)
{
	Rect all;
	object.ForEachBelow(StaticDescription(), false, [&](Component &component) {
		const auto &widget = static_cast<const Widget &>(component);
		if (const Rect area = widget.LocalArea(); !area.Empty())
			all = Around(all, object.ToLocal(widget.GetObject(), area));
	});
	return all;
}

Rect Widget::ContainerArea() const
{
	const Ref<Object> parent = GetObject().Parent();
	for (Ref<Object> object = parent; object; object = object->Parent()) {
		Rect area;
		if (Ref<Widget> widget = object->Get<Widget>(); widget && widget->Size() != Vec2(0))
			area = widget->LocalArea();
		else if (Ref<Panel> panel = object->Get<Panel>(); panel && panel->IsClipping())
			area = panel->Region();
		else if (Ref<UIRoot> root = object->Get<UIRoot>())
			area = root->ScreenArea();
		else
			continue;
		const Vec3 lowest = parent->ToLocal(object->ToWorld({area.left, area.bottom, 0}));
		const Vec3 highest = parent->ToLocal(object->ToWorld({area.right, area.top, 0}));
		return {lowest.x, lowest.y, highest.x, highest.y};
	}
	return {};
}

void Widget::FollowAnchors(const Object &tree)
{
	// Parents come before their children, so that each widget finds its container where it will stay.
	tree.ForEachBelow(StaticDescription(), true, [](Component &widget) { static_cast<Widget &>(widget).Follow(); });
}

void Widget::Follow()
{
	if (!IsAnchored())
		return;
	const Rect area = ContainerArea();
	Vec3 place = GetObject().LocalPosition();
	Vec2 full = Size();
	auto follow = [](const Anchor &low, const Anchor &high, float from, float length, float pivot, float &at,
					  float &size) {
		const float lowest = from + length * low.relative + low.offset;
		const float highest = from + length * high.relative + high.offset;
		if (low.isSet && high.isSet)
			size = glm::max(highest - lowest, 0.f);
		if (low.isSet)
			at = lowest + pivot * size;
		else if (high.isSet)
			at = highest - (1 - pivot) * size;
	};
	const bool isWide = left.isSet && right.isSet, isHigh = bottom.isSet && top.isSet;
	follow(left, right, area.left, area.Width(), pivot.x, place.x, full.x);
	if (isWide && full.x != size.x) {
		// A text in lines of another length has another height.
		size.x = full.x;
		full.y = Size().y;
	}
	follow(bottom, top, area.bottom, area.Height(), pivot.y, place.y, full.y);
	if (isHigh)
		size.y = full.y;
	GetObject().SetLocalPosition(place);
}

void Widget::OnEnabled()
{
	Follow();
}

void Widget::OnDrawBelow(DrawContext &context)
{
	context.alpha *= color.a;
	context.order.widgetDepth = depth;
}

Brush Widget::BrushIn(const DrawContext &context) const
{
	// The context's alpha already includes the alpha of this widget.
	return {.color = Color{color.r, color.g, color.b, context.alpha} * context.tint,
		.look = isGrey ? Look::Grey : Look::Normal,
		.clip = context.clip};
}
