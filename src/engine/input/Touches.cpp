#include "engine/input/Touches.h"

#include "engine/Guard.h"
#include "engine/Object.h"
#include "engine/Time.h"
#include "engine/input/GestureReader.h"
#include "engine/input/Gestures.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchCamera.h"
#include "engine/ui/TouchListener.h"

#include <algorithm>
#include <utility>

Multicast<const std::string &> Input::onText;
Multicast<Input::Key> Input::onKey;

namespace {
struct Event {
	TouchPhase phase;
	Vec2 position;
	int finger;
};

// A touch with the object that it began on.
struct Held {
	Ref<Object> object;
	bool isDragging = false;
};

std::vector<Event> events;
std::vector<Touch> touches;
std::vector<Held> held; // beside the touches
// What was typed, in its order: a text or, where that is empty, a key.
struct Typed {
	std::string text;
	Input::Key key{};
};
std::vector<Typed> typed;
GestureReader gestures;
Vec2 pointer{0};
Vec2 lastTouch{0};
float wheel = 0, wheelToCome = 0;
bool isBackKeyHeld = false;
bool hasTouchscreen = false;

template <class Call>
void ForEachListener(const Ref<Object> &object, Call call)
{
	if (!object)
		return;
	std::vector<Ref<Component>> components;
	for (const auto &component : object->Components())
		components.emplace_back(component.get());
	for (const Ref<Component> &component : components)
		if (auto *listener = dynamic_cast<TouchListener *>(component.Get()); listener && component->IsRunning())
			Guard(component.Get(), "a touch", [&] { call(*listener); });
}

void Begin(const Event &event)
{
	const TouchCamera::Target target = TouchCamera::Find(event.position);
	touches.push_back({event.finger, TouchPhase::Began, event.position, Vec2(0), event.position, Time::Real()});
	held.push_back({target.object});
	ForEachListener(target.object, [](TouchListener &listener) { listener.TouchPressed(true); });
	if (target.object && target.keepsTouches)
		Gestures::onTouchOverUI.Raise({.fingerIndex = event.finger, .position = event.position});
	else if (TouchCamera::AllowGestures())
		gestures.Begin(event.finger, event.position);
}

void Move(std::size_t place, Vec2 position)
{
	Touch &touch = touches[place];
	const Vec2 step = position - touch.position;
	if (step == Vec2(0))
		return;
	touch.phase = TouchPhase::Moved;
	touch.position = position;
	touch.moved += step;
	const Ref<Object> object = held[place].object;
	if (!held[place].isDragging && glm::distance(position, touch.start) > Gestures::swipeThreshold) {
		held[place].isDragging = true;
		ForEachListener(object, [](TouchListener &listener) { listener.TouchDragStarted(); });
	}
	if (held[place].isDragging)
		ForEachListener(object, [step](TouchListener &listener) { listener.TouchDragged(step); });
	gestures.Move(touches[place].finger, position);
}

void End(std::size_t place)
{
	touches[place].phase = TouchPhase::Ended;
	const Held end = std::exchange(held[place], {});
	const int finger = touches[place].finger;
	const Vec2 position = touches[place].position;
	ForEachListener(end.object, [](TouchListener &listener) { listener.TouchPressed(false); });
	if (end.isDragging)
		ForEachListener(end.object, [](TouchListener &listener) { listener.TouchDragEnded(); });
	else if (end.object && TouchCamera::Find(position).object == end.object)
		ForEachListener(end.object, [](TouchListener &listener) { listener.TouchClicked(); });
	gestures.End(finger, position);
}

void HandOnTouch(const Event &event)
{
	lastTouch = event.position;
	if (event.phase == TouchPhase::Began)
		return Begin(event);
	for (std::size_t i = 0; i < touches.size(); i++) {
		if (touches[i].finger != event.finger || touches[i].phase == TouchPhase::Ended)
			continue;
		Move(i, event.position);
		if (event.phase == TouchPhase::Ended)
			End(i);
		return;
	}
}

void ForgetEnded()
{
	for (std::size_t i = touches.size(); i-- > 0;) {
		touches[i].moved = Vec2(0);
		if (touches[i].phase != TouchPhase::Ended)
			continue;
		touches.erase(touches.begin() + i);
		held.erase(held.begin() + i);
	}
}

// Lists under the pointer roll; what no widget takes is left for the board.
void HandOnWheel()
{
	wheel = std::exchange(wheelToCome, 0);
	if (wheel == 0)
		return;
	const TouchCamera::Target target = TouchCamera::Find(pointer);
	if (!target.object || !target.keepsTouches)
		return;
	if (Ref<ScrollView> view = target.object->GetAbove<ScrollView>())
		view->Roll(wheel);
	wheel = 0;
}
}

void Input::Touch(TouchPhase phase, Vec2 position, int finger)
{
	pointer = position;
	events.push_back({phase, position, finger});
}

void Input::Pointer(Vec2 position)
{
	pointer = position;
}

void Input::Wheel(float notches)
{
	wheelToCome += notches * 0.1f;
}

void Input::BackKey(bool isHeld)
{
	isBackKeyHeld = isHeld;
}

void Input::Type(const std::string &text)
{
	if (!text.empty())
		typed.push_back({text});
}

void Input::Press(Key key)
{
	typed.push_back({{}, key});
}

const std::vector<::Touch> &Input::Touches()
{
	return touches;
}

bool Input::IsTouching()
{
	return std::ranges::any_of(touches, [](const ::Touch &touch) { return touch.phase != TouchPhase::Ended; });
}

Vec2 Input::LastTouchPosition()
{
	return lastTouch;
}

Vec2 Input::PointerPosition()
{
	return pointer;
}

float Input::WheelMovement()
{
	return wheel;
}

bool Input::IsBackKeyHeld()
{
	return isBackKeyHeld;
}

bool Input::HasTouchscreen()
{
	return hasTouchscreen;
}

void Input::SetHasTouchscreen(bool has)
{
	hasTouchscreen = has;
}

void Input::HandOn()
{
	ForgetEnded();
	HandOnWheel();
	for (const Event &event : std::exchange(events, {}))
		HandOnTouch(event);
	for (const Typed &piece : std::exchange(typed, {})) {
		if (piece.text.empty())
			onKey.Raise(piece.key);
		else
			onText.Raise(piece.text);
	}
}

void Input::LoseFocus()
{
	events.clear();
	for (std::size_t i = 0; i < touches.size(); i++) {
		if (touches[i].phase == TouchPhase::Ended)
			continue;
		// No click: the finger was not lifted.
		held[i].isDragging |= bool(held[i].object);
		End(i);
	}
	gestures.Cancel();
	isBackKeyHeld = false;
}
