#include "engine/Camera.h"

#include "engine/Device.h"
#include "engine/DrawContext.h"
#include "engine/Guard.h"
#include "engine/World.h"

#include <algorithm>

DESCRIBE(Camera, orthographicSize, depth, layers, background)

namespace {
std::vector<Camera *> cameras;
}

void FieldText<LayerSet>::Read(LayerSet &field, std::string_view text, FieldReader &)
{
	field.mask = 0;
	for (std::string_view name : SplitList(text))
		field.mask |= MaskOf({name});
}

// Goes through everything that is loaded, in the order of the hierarchy. What holds for the things below an object is
// copied on the way down.
struct DrawWalk {
	LayerMask layers;

	void Visit(const Object &object, const DrawContext &context) const
	{
		if (!object.IsActiveInHierarchy())
			return;
		const bool isSeen = layers >> object.GetLayer() & 1;
		if (isSeen && Has(object, &Description::Callbacks::drawBelow)) {
			DrawContext below = context;
			ForEach(object, &Description::Callbacks::drawBelow,
				[&](Component &component) { component.OnDrawBelow(below); });
			DrawTree(object, isSeen, below);
		} else {
			DrawTree(object, isSeen, context);
		}
	}

	// What holds at an object, without going through the rest.
	static void Descend(const Object &object, DrawContext &context)
	{
		if (Ref<Object> parent = object.Parent())
			Descend(*parent, context);
		ForEach(
			object, &Description::Callbacks::drawBelow, [&](Component &component) { component.OnDrawBelow(context); });
	}

private:
	using Callback = bool Description::Callbacks::*;

	static bool Has(const Object &object, Callback callback)
	{
		for (const auto &component : object.Components())
			if (component->GetDescription().GetCallbacks().*callback)
				return true;
		return false;
	}

	template <class Call>
	static void ForEach(const Object &object, Callback callback, Call call)
	{
		for (const auto &component : object.Components())
			if (component->GetDescription().GetCallbacks().*callback && component->IsRunning())
				Guard(component.get(), "being drawn", [&] { call(*component); });
	}

	void DrawTree(const Object &object, bool isSeen, const DrawContext &context) const
	{
		if (isSeen)
			ForEach(object, &Description::Callbacks::draw, [&](Component &component) { component.OnDraw(context); });
		const int count = object.ChildCount();
		for (int i = 0; i < count; i++)
			Visit(object.Child(i), context);
	}
};

void DrawContext::TakeOrderOf(const Object &widget)
{
	DrawContext there{list, view};
	DrawWalk::Descend(widget, there);
	order = there.order;
}

Vec2 Camera::ViewSize() const
{
	const Texture texture = target.GetTexture();
	return texture ? Vec2(texture.Width(), texture.Height()) : ThisDevice().ScreenSize();
}

CameraView Camera::GetView() const
{
	const Quat rotation = GetObject().Rotation();
	const Vec2 screen = ViewSize();
	const float unit = screen.y / (2 * std::max(orthographicSize, 1e-4f));
	return {GetObject().Position(), rotation * Vec3(1, 0, 0), rotation * Vec3(0, 1, 0), rotation * Vec3(0, 0, 1), unit,
		screen / 2.f};
}

Vec3 Camera::WorldToScreen(Vec3 point) const
{
	return GetView().ToScreen(point);
}

Vec3 Camera::ScreenToWorld(Vec3 pixel) const
{
	return GetView().ToWorld(pixel);
}

Vec3 Camera::WorldToViewport(Vec3 point) const
{
	return ScreenToViewport(WorldToScreen(point));
}

Vec3 Camera::ViewportToWorld(Vec3 point) const
{
	return ScreenToWorld(point * Vec3(ThisDevice().ScreenSize(), 1));
}

Vec3 Camera::ScreenToViewport(Vec3 pixel)
{
	return pixel / Vec3(ThisDevice().ScreenSize(), 1);
}

Ray Camera::ScreenToRay(Vec2 pixel) const
{
	const CameraView view = GetView();
	return {view.ToWorld({pixel, 0}), view.forward};
}

Ray Camera::ViewportToRay(Vec2 point) const
{
	return ScreenToRay(point * ThisDevice().ScreenSize());
}

float Camera::Aspect()
{
	const Vec2 screen = ThisDevice().ScreenSize();
	return screen.x / screen.y;
}

void Camera::OnEnabled()
{
	cameras.push_back(this);
}

void Camera::OnDisabled()
{
	std::erase(cameras, this);
}

const std::vector<Camera *> &Camera::All()
{
	auto isLower = [](const Camera *one, const Camera *other) { return one->depth < other->depth; };
	if (!std::is_sorted(cameras.begin(), cameras.end(), isLower))
		std::stable_sort(cameras.begin(), cameras.end(), isLower);
	return cameras;
}

void Camera::CollectAll()
{
	for (Camera *camera : All()) {
		camera->mShown.Clear(camera->ViewSize());
		const CameraView view = camera->GetView();
		const DrawWalk walk{camera->layers.mask};
		const DrawContext context{camera->mShown, view};
		World::ForEachTop([&walk, &context](const Object &top) { walk.Visit(top, context); });
	}
}

Camera::Place Camera::PlaceOf(const Object &object) const
{
	DrawList none;
	const CameraView view = GetView();
	DrawContext context{none, view};
	DrawWalk::Descend(object, context);
	return {context.order, context.clip};
}

void Camera::PaintAll(Canvas &canvas)
{
	for (Camera *camera : All())
		if (camera->target)
			camera->target.Paint(camera->mShown);
	for (Camera *camera : All())
		if (!camera->target)
			camera->mShown.Paint(canvas);
}
