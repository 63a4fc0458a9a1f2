#include "engine/ui/TouchCamera.h"

#include "engine/DrawContext.h"
#include "engine/Object.h"
#include "engine/input/Collider.h"

#include <algorithm>
#include <tuple>

DESCRIBE(TouchCamera, layers, keepsTouches)

namespace {
std::vector<TouchCamera *> touchCameras;

auto Key(const DrawOrder &order)
{
	return std::tuple(order.sorting, order.panelDepth, order.panel, order.widgetDepth, -order.distance);
}

bool IsUnder(const Object &object, const Ray &ray)
{
	for (const auto &component : object.Components())
		if (auto *collider = dynamic_cast<const Collider *>(component.get()))
			if (collider->IsRunning() && collider->Meet(ray))
				return true;
	return false;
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
	return std::ranges::all_of(
		touchCameras, [](const TouchCamera *camera) { return !camera->keepsTouches || camera->IsRunning(); });
}

TouchCamera::Target TouchCamera::Find(Vec2 position)
{
	const std::vector<Camera *> cameras = Camera::All();
	for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
		Ref<TouchCamera> touch = (*camera)->GetObject().Get<TouchCamera>();
		if (!touch || !touch->IsRunning())
			continue;
		if (Ref<Object> object = touch->Topmost(**camera, position))
			return {object, touch->keepsTouches};
	}
	return {};
}

Ref<Object> TouchCamera::Topmost(const Camera &camera, Vec2 position) const
{
	const Ray ray = camera.ScreenToRay(position);
	const Object *topmost = nullptr;
	DrawOrder highest;
	camera.VisitSeen([&](const Object &object, const DrawContext &context) {
		if (!(layers.mask >> object.GetLayer() & 1) || !context.clip.Contains(position))
			return;
		const DrawOrder order = context.OrderOf(object);
		if (topmost && Key(order) < Key(highest))
			return;
		if (!IsUnder(object, ray))
			return;
		topmost = &object;
		highest = order;
	});
	return const_cast<Object *>(topmost);
}
