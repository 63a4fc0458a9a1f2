#include "engine/Camera.h"

#include "engine/Device.h"
#include "engine/DrawContext.h"
#include "engine/Guard.h"
#include "engine/TreeChanges.h"
#include "engine/World.h"

#include <algorithm>
#include <cstdint>
#include <utility>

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

// Calls the components that draw, for all cameras. Most objects show nothing by themselves, so the components that draw
// are kept in a list, in the order of the tree. The list is rebuilt when treeChanges has changed.
struct DrawWalk {
	// The state of the walk for one camera. Each object that changes the drawing context for what is below it adds one
	// to `contexts`: a changed copy of its parent's.
	struct View {
		LayerMask layers;
		std::vector<DrawContext> contexts;
	};

	static void DrawAll(std::vector<View> &views)
	{
		static DrawWalk all;
		if (std::exchange(all.mTreeChanges, treeChanges) != treeChanges)
			all.List();
		for (const Step &step : all.mSteps)
			for (View &view : views)
				step.Draw(view);
	}

	// Brings `context` to the state that holds for one object, without walking the whole tree.
	static void Descend(const Object &object, DrawContext &context)
	{
		if (Ref<Object> parent = object.Parent())
			Descend(*parent, context);
		for (const auto &component : object.Components())
			if (component->GetDescription().GetCallbacks().drawBelow)
				CallBelow(*component, context);
	}

private:
	struct Step {
		Component *component;
		const Object *object;
		int context;
		// Draws in `context`; opens a new context as a copy of it, for what is below; or changes the newest context.
		enum { Draws, Opens, Changes } kind;

		void Draw(View &view) const
		{
			const bool isSeen = view.layers >> object->GetLayer() & 1;
			if (kind == Opens)
				view.contexts.push_back(DrawContext(view.contexts[context]));
			if (!isSeen)
				return;
			if (kind == Draws)
				CallDraw(*component, view.contexts[context]);
			else
				CallBelow(*component, view.contexts.back());
		}
	};

	static void CallBelow(Component &component, DrawContext &context)
	{
		if (component.IsRunning())
			Guard(&component, "being drawn", [&] { component.OnDrawBelow(context); });
	}

	static void CallDraw(Component &component, const DrawContext &context)
	{
		if (component.IsRunning())
			Guard(&component, "being drawn", [&] { component.OnDraw(context); });
	}

	void List()
	{
		mSteps.clear();
		mContextCount = 1;
		World::ForEachTop([this](const Object &top) { List(top, 0); });
	}

	void List(const Object &object, int context)
	{
		if (!object.IsActiveInHierarchy())
			return;
		const int above = context;
		for (const auto &component : object.Components()) {
			if (!component->GetDescription().GetCallbacks().drawBelow)
				continue;
			const bool isFirst = context == above;
			if (isFirst)
				context = mContextCount++;
			mSteps.push_back(
				{component.get(), &object, isFirst ? above : context, isFirst ? Step::Opens : Step::Changes});
		}
		for (const auto &component : object.Components())
			if (component->GetDescription().GetCallbacks().draw)
				mSteps.push_back({component.get(), &object, context, Step::Draws});
		const int count = object.ChildCount();
		for (int i = 0; i < count; i++)
			List(object.Child(i), context);
	}

	std::vector<Step> mSteps;
	int mContextCount = 0;
	std::uint64_t mTreeChanges = ~0ull;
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

// Unless the camera zooms, its view moves by whole pixels. The picture then only shifts on the screen, and
// SoftwareCanvas need not repaint it.
CameraView Camera::GetShownView()
{
	CameraView view = GetView();
	if (std::exchange(mShownUnit, view.unit) != view.unit)
		return view;
	const Vec2 origin(view.ToScreen(Vec3(0)));
	const Vec2 rest = (origin - glm::round(origin)) / view.unit;
	view.place += view.right * rest.x + view.up * rest.y;
	return view;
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
	const std::vector<Camera *> &all = All();
	static std::vector<CameraView> sights;
	static std::vector<DrawWalk::View> views;
	sights.clear();
	for (Camera *camera : all)
		sights.push_back(camera->GetShownView());
	views.resize(all.size());
	for (std::size_t i = 0; i < all.size(); i++) {
		all[i]->mShown.Clear(all[i]->ViewSize());
		views[i].layers = all[i]->layers.mask;
		views[i].contexts.clear();
		views[i].contexts.push_back({all[i]->mShown, sights[i]});
	}
	DrawWalk::DrawAll(views);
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
