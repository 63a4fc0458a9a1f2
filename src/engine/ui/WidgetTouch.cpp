#include "engine/ui/WidgetTouch.h"

#include "engine/Guard.h"
#include "engine/Object.h"
#include "engine/PerRun.h"
#include "engine/Time.h"
#include "engine/input/Gestures.h"
#include "engine/ui/TouchCamera.h"
#include "engine/ui/TouchListener.h"

#include <algorithm>
#include <utility>

namespace {
// The last tap that counted.
struct Tap {
	Ref<Object> object;
	bool wasOnWidget = false;
	Vec2 position{0};
	double time = -1, lastEcho = -1;
};
PerRun<Tap> lastTap;

// Returns the earliest time at which the current tap can have been made: while a frame takes long, the player sees
// nothing new.
double TapTime()
{
	constexpr float usualFrame = 0.05f;
	return Time::Real() - std::max(Time::UnscaledDelta() - usualFrame, 0.f);
}

// In seconds. A tap that comes within DoubleClick of the one before is meant for what the first one hit. Taps that come
// later than LastOfMany after the first one do not prolong this, so that continued tapping takes effect in the end.
constexpr double DoubleClick = 0.5, LastOfMany = 1;

// Taps at one place, each of which comes soon after the one before, or as the second of a slow double click.
struct Row {
	Vec2 position{0};
	double began = -1, last = -1;
	bool isGoingOn = false; // whether the current tap is not the first one of the row
	bool isClicking = false;

	void Add(Vec2 place)
	{
		constexpr double haste = 0.35;
		const double now = TapTime();
		isGoingOn = (now - last < haste || now - began < DoubleClick) &&
					glm::distance(place, position) <= 2 * Gestures::swipeThreshold;
		if (!isGoingOn)
			began = Time::Real();
		position = place;
		last = Time::Real();
	}
};
PerRun<Row> row;

bool IsMeantForAnother(const TouchCamera::Target &target, Vec2 position)
{
	const bool isSecond = TapTime() - lastTap->lastEcho < DoubleClick &&
						  glm::distance(position, lastTap->position) <= 2 * Gestures::swipeThreshold;
	const bool isOnWidget = target.object && target.keepsTouches;
	return isSecond && (isOnWidget ? target.object != lastTap->object : lastTap->wasOnWidget);
}

TouchListener *ListenerOf(const Ref<Component> &component)
{
	return component && component->IsRunning() ? dynamic_cast<TouchListener *>(component.Get()) : nullptr;
}

template <class Call>
void TellListener(const Ref<Component> &component, Call call)
{
	if (TouchListener *listener = ListenerOf(component))
		Guard(component.Get(), "a touch", [&] { call(*listener); });
}

// Calls all listeners on an object. One may destroy others, which are then skipped.
template <class Call>
void TellAll(const Ref<Object> &object, Call call)
{
	if (!object)
		return;
	std::vector<Ref<Component>> components;
	for (const auto &component : object->Components())
		components.emplace_back(component.get());
	for (const Ref<Component> &component : components)
		TellListener(component, call);
}

Ref<Component> DragTakerFor(Ref<Object> object)
{
	for (; object; object = object->Parent())
		for (const auto &component : object->Components())
			if (const TouchListener *listener = ListenerOf(component.get()); listener && listener->TakesDragsBelow())
				return component.get();
	return nullptr;
}
}

WidgetTouch::WidgetTouch(Vec2 position) : mStart(position), mPosition(position)
{
	row->Add(position);
	const TouchCamera::Target target = TouchCamera::Find(position);
	mIsLate = IsMeantForAnother(target, position);
	if (mIsLate) {
		lastTap->lastEcho = std::min(Time::Real(), lastTap->time + LastOfMany);
		return;
	}
	mObject = target.object;
	mKeepsTouch = target.keepsTouches;
	mDragTaker = DragTakerFor(mObject);
	TellAll(mObject, [](TouchListener &listener) { listener.TouchPressed(true); });
}

void WidgetTouch::TellOfDrag(const Call &call) const
{
	TellAll(mObject, [&](TouchListener &listener) {
		if (!listener.TakesDragsBelow())
			call(listener);
	});
	TellListener(mDragTaker, call);
}

void WidgetTouch::Move(Vec2 position)
{
	const Vec2 step = position - std::exchange(mPosition, position);
	if (!mIsDragging && glm::distance(position, mStart) > Gestures::swipeThreshold) {
		mIsDragging = true;
		TellOfDrag([](TouchListener &listener) { listener.TouchDragStarted(); });
	}
	if (mIsDragging && step != Vec2(0))
		TellOfDrag([step](TouchListener &listener) { listener.TouchDragged(step); });
}

void WidgetTouch::GiveDragsTo(Component &taker)
{
	if (mDragTaker == &taker)
		return;
	if (mIsDragging)
		TellListener(mDragTaker, [](TouchListener &listener) { listener.TouchDragEnded(); });
	mDragTaker = taker;
	if (mIsDragging)
		TellListener(mDragTaker, [](TouchListener &listener) { listener.TouchDragStarted(); });
}

void WidgetTouch::AskAnew()
{
	lastTap->object = nullptr;
	lastTap->wasOnWidget = true;
}

bool WidgetTouch::IsInHaste()
{
	return row->isClicking && row->isGoingOn;
}

void WidgetTouch::End()
{
	if (!mIsDragging && !mIsLate)
		lastTap = {mObject, IsForWidgetsOnly(), mPosition, Time::Real(), Time::Real()};
	Finish(!mIsDragging && mObject && TouchCamera::Find(mPosition).object == mObject);
}

void WidgetTouch::Cancel()
{
	Finish(false);
}

void WidgetTouch::Finish(bool isClick)
{
	TellAll(mObject, [](TouchListener &listener) { listener.TouchPressed(false); });
	row->isClicking = isClick;
	if (isClick)
		TellAll(mObject, [](TouchListener &listener) { listener.TouchClicked(); });
	row->isClicking = false;
	if (std::exchange(mIsDragging, false))
		TellOfDrag([](TouchListener &listener) { listener.TouchDragEnded(); });
}

bool WidgetTouch::Roll(Vec2 position, float notches)
{
	const TouchCamera::Target target = TouchCamera::Find(position);
	if (!target.object || !target.keepsTouches)
		return false;
	TellListener(DragTakerFor(target.object), [notches](TouchListener &listener) { listener.WheelRolled(notches); });
	return true;
}
