#include "engine/ui/ScrollView.h"

#include "engine/Device.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/input/Touches.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Spring.h"
#include "engine/ui/TouchBox.h"
#include "engine/ui/Widget.h"

#include <utility>

DESCRIBE(ScrollView, isHorizontal, isVertical, ResetPosition)
DESCRIBE(DragArea, view)

namespace {
constexpr float GlideEnd = 5;   // units a second; a slower glide ends
constexpr float GlideLoss = 4;  // how fast a glide slows down, see Spring::Remaining
constexpr float WheelStep = 80; // units a notch
}

void ScrollView::OnCreated()
{
	if (Ref<Panel> panel = GetObject().Get<Panel>())
		panel->KeepRegion();
	if (!GetObject().Get<Collider>())
		GetObject().Add<TouchBox>();
}

void ScrollView::OnDisabled()
{
	if (mState != State::Still)
		TakeOver(State::Free);
}

Vec2 ScrollView::Position() const
{
	return Vec2(GetObject().LocalPosition());
}

void ScrollView::Stop()
{
	mState = State::Still;
	mSpeed = {0, 0};
	mDragged = {0, 0};
}

void ScrollView::Move(Vec2 by)
{
	GetObject().SetLocalPosition(GetObject().LocalPosition() + Vec3(by, 0));
}

void ScrollView::SetPosition(Vec2 position)
{
	Stop();
	Spring::Stop(GetObject());
	Move(position - Position());
}

void ScrollView::SpringTo(Vec2 position, Handler<> atEnd)
{
	Stop();
	Spring::Begin(GetObject(), {position, GetObject().LocalPosition().z}, std::move(atEnd));
}

void ScrollView::FollowTouch()
{
	Input::GiveDragsTo(*this);
}

Vec2 ScrollView::Allowed(Vec2 movement) const
{
	return {isHorizontal ? movement.x : 0, isVertical ? movement.y : 0};
}

Vec2 ScrollView::Excess(Vec2 moved) const
{
	const Ref<Panel> panel = GetObject().Get<Panel>();
	const Rect content = Widget::AreaOfAll(GetObject());
	if (!panel || content.Empty())
		return {0, 0};
	const Rect now = panel->Region();
	const Rect region{now.left - moved.x, now.bottom - moved.y, now.right - moved.x, now.top - moved.y};
	const Vec2 offset = panel->ClipOffset(), rest = mState == State::Still ? offset : mRest;
	Vec2 back{0, 0};
	if (content.Width() <= region.Width())
		back.x = offset.x - moved.x - rest.x;
	else if (content.left > region.left)
		back.x = region.left - content.left;
	else if (content.right < region.right)
		back.x = region.right - content.right;
	if (content.Height() <= region.Height())
		back.y = offset.y - moved.y - rest.y;
	else if (content.top < region.top)
		back.y = region.top - content.top;
	else if (content.bottom > region.bottom)
		back.y = region.bottom - content.bottom;
	return Allowed(back);
}

Vec2 ScrollView::Within(Vec2 position) const
{
	return position + Excess(position - Position());
}

void ScrollView::ResetPosition()
{
	const Ref<Panel> panel = GetObject().Get<Panel>();
	const Rect content = Widget::AreaOfAll(GetObject());
	if (!panel || content.Empty())
		return;
	const Rect region = panel->Region();
	SetPosition(Position() + Allowed({region.left - content.left, region.top - content.top}));
}

// Begins a movement by the player, and ends every other one.
void ScrollView::TakeOver(State state)
{
	if (const Ref<Panel> panel = GetObject().Get<Panel>(); panel && mState == State::Still)
		mRest = panel->ClipOffset();
	Stop();
	Spring::Stop(GetObject());
	mState = state;
}

void ScrollView::TouchDragStarted()
{
	TakeOver(State::Dragging);
}

void ScrollView::TouchDragged(Vec2 pixels)
{
	if (mState != State::Dragging)
		return;
	const Ref<Object> parent = GetObject().Parent();
	const float unitsPerPixel = 2 / ThisDevice().ScreenSize().y / (parent ? parent->WorldScale().y : 1);
	Vec2 by = Allowed(pixels * unitsPerPixel);
	// Beyond its limits the content moves only half as far as the finger.
	const Vec2 excess = Excess();
	if (excess.x * by.x < 0 || excess.y * by.y < 0)
		by /= 2;
	Move(by);
	mDragged += by;
}

void ScrollView::TouchDragEnded()
{
	if (mState == State::Dragging)
		mState = State::Free;
}

void ScrollView::WheelRolled(float notches)
{
	TakeOver(State::Free);
	Move(isVertical ? Vec2(0, -notches * WheelStep) : Vec2(notches * WheelStep, 0));
	Move(Excess());
}

void ScrollView::OnAnimate()
{
	const float time = Time::UnscaledDelta();
	if (mState == State::Still || time <= 0)
		return;
	if (mState == State::Dragging || mDragged != Vec2(0))
		mSpeed = mSpeed * 0.4f + std::exchange(mDragged, {0, 0}) / time * 0.6f;
	if (mState == State::Dragging)
		return;
	Move(mSpeed * time);
	mSpeed *= Spring::Remaining(GlideLoss);
	const Vec2 excess = Excess();
	if (glm::length(excess) > 1) {
		mSpeed *= Spring::Remaining(2 * Spring::Rate);
		Move(excess * (1 - Spring::Remaining(Spring::Rate)));
	} else if (glm::length(mSpeed) < GlideEnd) {
		Move(excess);
		mSpeed = {0, 0};
	}
}

void DragArea::OnCreated()
{
	if (!GetObject().Get<Collider>())
		GetObject().Add<TouchBox>();
}

Ref<ScrollView> DragArea::View() const
{
	const Ref<ScrollView> found = view ? view : GetObject().GetAbove<ScrollView>();
	return found && found->IsRunning() ? found : nullptr;
}

void DragArea::TouchDragStarted()
{
	if (Ref<ScrollView> moved = View())
		moved->TouchDragStarted();
}

void DragArea::TouchDragged(Vec2 pixels)
{
	if (Ref<ScrollView> moved = View())
		moved->TouchDragged(pixels);
}

void DragArea::TouchDragEnded()
{
	if (Ref<ScrollView> moved = View())
		moved->TouchDragEnded();
}

void DragArea::WheelRolled(float notches)
{
	if (Ref<ScrollView> moved = View())
		moved->WheelRolled(notches);
}
