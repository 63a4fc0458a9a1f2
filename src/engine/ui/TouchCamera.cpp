#include "engine/ui/TouchCamera.h"

#include "engine/Object.h"
#include "engine/input/Cast.h"
#include "engine/ui/Widget.h"

#include <algorithm>
#include <tuple>

DESCRIBE(TouchCamera, layers, keepsTouches)

namespace {
std::vector<TouchCamera *> touchCameras;

auto Key(const DrawOrder &order)
{
	return std::tuple(order.sorting, order.panelDepth, order.panel, order.widgetDepth, -order.distance);
}

// Returns the widget by which an object is ordered. For a button without a widget of its own, it is the lowest of those
// below.
Ref<Widget> LowestWidget(const Object &object)
{
	if (Ref<Widget> own = object.Get<Widget>())
		return own;
	Ref<Widget> lowest;
	for (const Ref<Widget> &widget : object.GetAllBelow<Widget>())
		if (!lowest || widget->depth < lowest->depth)
			lowest = widget;
	return lowest;
}

Camera::Place PlaceOf(const Camera &camera, const Object &object)
{
	const Ref<Widget> widget = LowestWidget(object);
	Camera::Place place = camera.PlaceOf(widget ? widget->GetObject() : object);
	if (!widget)
		place.order.distance = camera.WorldToScreen(object.Position()).z;
	return place;
}
}

void TouchCamera::OnCreated()
{
	touchCameras.push_back(this);
}

void TouchCamera::OnDestroyed()
{
	std::erase(touchCameras, this);
}

bool TouchCamera::AllowGestures()
{
	return std::ranges::none_of(touchCameras, [](const TouchCamera *camera) {
		return camera->keepsTouches && !camera->IsEnabled() && camera->GetObject().IsActiveInHierarchy();
	});
}

TouchCamera::Target TouchCamera::Find(Vec2 position)
{
	const std::vector<Camera *> cameras = Camera::All();
	for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
		Ref<TouchCamera> touch = (*camera)->GetObject().Get<TouchCamera>();
		if (!touch || !touch->IsRunning())
			continue;
		if (Ref<Object> object = Topmost(**camera, touch->layers.mask, position))
			return {object, touch->keepsTouches};
	}
	return {};
}

Ref<Object> TouchCamera::Topmost(const Camera &camera, LayerMask layers, Vec2 position)
{
	Ref<Object> topmost;
	Camera::Place highest;
	for (const Hit &hit : CastRayThrough(camera.ScreenToRay(position), layers & camera.layers.mask)) {
		const Camera::Place place = PlaceOf(camera, *hit.object);
		if (!place.clip.Contains(position))
			continue;
		const bool isHigher = !topmost || Key(place.order) > Key(highest.order) ||
							  (Key(place.order) == Key(highest.order) && hit.object->ComesAfter(*topmost));
		if (!isHigher)
			continue;
		topmost = hit.object;
		highest = place;
	}
	return topmost;
}
