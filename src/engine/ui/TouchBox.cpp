#include "engine/ui/TouchBox.h"

#include "engine/Object.h"
#include "engine/ui/Widget.h"

#include <limits>

DESCRIBE(TouchBox)

Rect AreaOfWidgets(const Object &object)
{
	constexpr float far = std::numeric_limits<float>::max();
	Rect all{far, far, -far, -far};
	for (const Ref<Widget> &widget : object.GetAllBelow<Widget>()) {
		if (widget->Size() == Vec2(0))
			continue;
		const Rect area = widget->LocalArea();
		for (Vec2 corner : {Vec2(area.left, area.bottom), Vec2(area.right, area.bottom), Vec2(area.left, area.top),
				 Vec2(area.right, area.top)}) {
			const Vec3 point = object.ToLocal(widget->GetObject().ToWorld({corner, 0}));
			all = {glm::min(all.left, point.x), glm::min(all.bottom, point.y), glm::max(all.right, point.x),
				glm::max(all.top, point.y)};
		}
	}
	return all.Empty() ? Rect() : all;
}

Rect TouchBox::Area() const
{
	const Ref<Widget> widget = GetObject().Get<Widget>();
	return widget && widget->Size() != Vec2(0) ? widget->LocalArea() : AreaOfWidgets(GetObject());
}

std::optional<float> TouchBox::Meet(const Ray &ray) const
{
	const Rect area = Area();
	if (area.Empty())
		return {};
	// The box as it is now. The fields only say so for whoever reads them.
	auto &self = const_cast<TouchBox &>(*this);
	self.centre = {area.Centre(), 0};
	self.size = {area.Width(), area.Height(), 0};
	return BoxCollider::Meet(ray);
}
