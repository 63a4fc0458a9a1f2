#include "engine/ui/TouchBox.h"

#include "engine/Object.h"
#include "engine/Renderer.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"

#include <limits>

DESCRIBE(TouchBox)

Rect TouchBox::Area(Vec3 &up) const
{
	const Object &object = GetObject();
	if (Ref<Widget> widget = object.Get<Widget>(); widget && widget->Size() != Vec2(0))
		return widget->LocalArea();
	if (Ref<Panel> panel = object.Get<Panel>(); panel && panel->IsClipping())
		return Common(Widget::AreaOfAll(object), panel->Region());
	if (Ref<Renderer> renderer = object.Get<Renderer>()) {
		up = renderer->LocalUp();
		return renderer->LocalArea();
	}
	return Widget::AreaOfAll(object);
}

float TouchBox::Reach() const
{
	return std::numeric_limits<float>::infinity(); // its size may change at any time, so every ray has to test it
}

std::optional<BoxCollider::Box> TouchBox::Covered() const
{
	Vec3 up(0, 1, 0);
	const Rect area = Area(up);
	if (area.Empty())
		return {};
	const Vec3 right(1, 0, 0);
	return Box{right * area.Centre().x + up * area.Centre().y, right * area.Width() + up * area.Height()};
}
