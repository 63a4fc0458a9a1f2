#include "engine/ui/Widget.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UIRoot.h"

DESCRIBE(Widget, color, depth, pivot, left, right, bottom, top, size)

void FieldText<Anchor>::Read(Anchor &field, std::string_view text, FieldReader &)
{
	float numbers[2];
	ReadNumbers(text, numbers, 2);
	field = {true, numbers[0], numbers[1]};
}

Rect Widget::LocalArea() const
{
	const Vec2 full = Size(), lowest = -pivot * full;
	return {lowest.x, lowest.y, lowest.x + full.x, lowest.y + full.y};
}

void Widget::SetSize(Vec2 newSize)
{
	if (size == newSize)
		return;
	size = newSize;
	for (const Ref<Widget> &widget : GetObject().GetAllBelow<Widget>(true))
		if (widget.Get() != this)
			widget->FollowAnchors();
}

// The nearest thing above that has an area of its own, in the plane of this widget's parent.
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
			area = {-root->ScreenSize().x / 2, -root->ScreenSize().y / 2, root->ScreenSize().x / 2,
				root->ScreenSize().y / 2};
		else
			continue;
		const Vec3 lowest = parent->ToLocal(object->ToWorld({area.left, area.bottom, 0}));
		const Vec3 highest = parent->ToLocal(object->ToWorld({area.right, area.top, 0}));
		return {lowest.x, lowest.y, highest.x, highest.y};
	}
	return {};
}

void Widget::FollowAnchors()
{
	if (!IsAnchored())
		return;
	const Rect area = ContainerArea();
	Vec3 place = GetObject().LocalPosition();
	Vec2 newSize = Size();
	auto follow = [](const Anchor &low, const Anchor &high, float from, float length, float pivot, float &at,
					  float &size) {
		const float lowest = from + length * low.relative + low.offset;
		const float highest = from + length * high.relative + high.offset;
		if (low.isSet && high.isSet)
			size = highest - lowest;
		if (low.isSet)
			at = lowest + pivot * size;
		else if (high.isSet)
			at = highest - (1 - pivot) * size;
	};
	follow(left, right, area.left, area.Width(), pivot.x, place.x, newSize.x);
	follow(bottom, top, area.bottom, area.Height(), pivot.y, place.y, newSize.y);
	GetObject().SetLocalPosition(place);
	if ((left.isSet && right.isSet) || (bottom.isSet && top.isSet))
		SetSize(newSize);
}

void Widget::OnEnabled()
{
	FollowAnchors();
}

void Widget::OnDrawBelow(DrawContext &context)
{
	context.alpha *= color.a;
	context.order.widgetDepth = depth;
}
