#include "engine/ui/ScrollView.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TouchBox.h"

#include <cmath>
#include <utility>

DESCRIBE(ScrollView, isHorizontal, isVertical, ResetPosition)
DESCRIBE(DragArea, view)

namespace {
constexpr float GlideEnd = 5;  // units a second
constexpr float GlideLoss = 4; // of its speed, a second
constexpr float SpringRate = 12;
constexpr float WheelStep = 800; // units for the whole of a notch

// How much of a way is left after the time of this frame.
float Remaining(float rate)
{
	return std::exp(-rate * Time::UnscaledDelta());
}
}

Vec2 ScrollView::Position() const
{
	return Vec2(GetObject().LocalPosition());
}

void ScrollView::Move(Vec2 by)
{
	Object &object = GetObject();
	object.SetLocalPosition(object.LocalPosition() + Vec3(by, 0));
	if (Ref<Panel> panel = object.Get<Panel>())
		panel->clipOffset -= by;
}

void ScrollView::SetPosition(Vec2 position)
{
	mTarget.reset();
	mSpeed = {0, 0};
	Move(position - Position());
}

Rect ScrollView::Content() const
{
	return AreaOfWidgets(GetObject());
}

Vec2 ScrollView::Excess() const
{
	const Ref<Panel> panel = GetObject().Get<Panel>();
	const Rect content = Content();
	if (!panel || content.Empty())
		return {0, 0};
	const Rect region = panel->Region();
	Vec2 back{0, 0};
	if (content.Width() <= region.Width() || content.left > region.left)
		back.x = region.left - content.left;
	else if (content.right < region.right)
		back.x = region.right - content.right;
	if (content.Height() <= region.Height() || content.top < region.top)
		back.y = region.top - content.top;
	else if (content.bottom > region.bottom)
		back.y = region.bottom - content.bottom;
	return Allowed(back);
}

Vec2 ScrollView::Allowed(Vec2 movement) const
{
	return {isHorizontal ? movement.x : 0, isVertical ? movement.y : 0};
}

void ScrollView::ResetPosition()
{
	const Ref<Panel> panel = GetObject().Get<Panel>();
	const Rect content = Content();
	if (!panel || content.Empty())
		return;
	const Rect region = panel->Region();
	SetPosition(Position() + Allowed({region.left - content.left, region.top - content.top}));
}

void ScrollView::SpringTo(Vec2 position, Handler<> atEnd)
{
	mSpeed = {0, 0};
	mTarget = position;
	mAtEnd = std::move(atEnd);
	if (position == Position()) {
		mTarget.reset();
		std::exchange(mAtEnd, {})();
	}
}

void ScrollView::DragBegan()
{
	if (!IsRunning())
		return;
	mIsDragging = true;
	mTarget.reset();
	mSpeed = {0, 0};
}

void ScrollView::Drag(Vec2 pixels)
{
	if (!mIsDragging)
		return;
	const Vec3 start = GetObject().ToLocal(Vec3(0));
	const float unitsPerPixel =
		2 / ThisDevice().ScreenSize().y * glm::length(GetObject().ToLocal(Vec3(0, 1, 0)) - start);
	Vec2 by = Allowed(pixels * unitsPerPixel);
	// Beyond its limits the content follows the finger only half.
	const Vec2 excess = Excess();
	if (excess.x * by.x < 0 || excess.y * by.y < 0)
		by /= 2;
	Move(by);
	mDragged += by;
}

void ScrollView::DragEnded()
{
	mIsDragging = false;
}

void ScrollView::Roll(float notches)
{
	if (!IsRunning())
		return;
	mTarget.reset();
	const Vec2 by = isVertical ? Vec2(0, -notches * WheelStep) : Vec2(notches * WheelStep, 0);
	Move(by);
	Move(Excess());
}

void ScrollView::OnAnimate()
{
	const float time = Time::UnscaledDelta();
	if (mIsDragging) {
		if (time > 0)
			mSpeed = mSpeed * 0.4f + std::exchange(mDragged, {0, 0}) / time * 0.6f;
		return;
	}
	if (mTarget) {
		const Vec2 way = *mTarget - Position();
		if (glm::length(way) > 1) {
			Move(way * (1 - Remaining(SpringRate)));
			return;
		}
		Move(way);
		mTarget.reset();
		std::exchange(mAtEnd, {})();
		return;
	}
	if (glm::length(mSpeed) > GlideEnd) {
		Move(mSpeed * time);
		mSpeed *= Remaining(GlideLoss);
	}
	const Vec2 excess = Excess();
	if (excess == Vec2(0))
		return;
	mSpeed = {0, 0};
	Move(glm::length(excess) > 1 ? excess * (1 - Remaining(SpringRate)) : excess);
}

void DragArea::OnCreated()
{
	if (!GetObject().Get<Collider>())
		GetObject().Add<TouchBox>();
}

Ref<ScrollView> DragArea::View() const
{
	return view ? view : GetObject().GetAbove<ScrollView>();
}

void DragArea::TouchDragStarted()
{
	if (Ref<ScrollView> moved = View())
		moved->DragBegan();
}

void DragArea::TouchDragged(Vec2 pixels)
{
	if (Ref<ScrollView> moved = View())
		moved->Drag(pixels);
}

void DragArea::TouchDragEnded()
{
	if (Ref<ScrollView> moved = View())
		moved->DragEnded();
}
