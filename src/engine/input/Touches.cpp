#include "engine/input/Touches.h"

#include "engine/Device.h"
#include "engine/Guard.h"
#include "engine/PerRun.h"
#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "engine/input/GestureReader.h"
#include "engine/input/Gestures.h"
#include "engine/ui/TouchCamera.h"
#include "engine/ui/WidgetTouch.h"

#include <algorithm>
#include <bitset>
#include <functional>
#include <utility>

Multicast<const std::string &> Input::onText, Input::onComposed;
Multicast<Input::Key, bool> Input::onKey;
std::optional<Rect> Input::textPlace;
Multicast<const Ref<Object> &> Input::onTouch;

namespace {
struct Event {
	TouchPhase phase;
	Vec2 position;
	int finger;
};

struct State {
	// The input events since the last frame.
	std::vector<Event> events;
	std::vector<std::function<void()>> typed; // texts and keys, in their order
	float wheelToCome = 0;
	bool isBackKeyDown = false;
	bool wasBackKeyPressed = false; // whether it was pressed since the last frame, however briefly
	std::string lettersToCome;
	std::bitset<128> keysDown, keysTouched; // now, and at any moment since the last frame

	// The input of this frame.
	std::vector<Touch> touches;
	std::vector<WidgetTouch> widgetTouches; // of the same fingers, in the same order
	GestureReader gestures;
	Vec2 lastTouch{0};
	Vec2 pointer{0};
	Vec2 restsAt{0};
	double lastDeed = -1, lastMove = -1; // when a finger was there or the wheel was turned; when the mouse moved
	bool isAnswering = false;
	float wheel = 0;
	bool isBackKeyHeld = false;
	std::string letters;
	std::bitset<128> keysHeld;
};
State state;

const bool touchesBeginAnew = [] {
	OnRunEnd([] {
		state = State();
		Input::onText.Clear();
		Input::onComposed.Clear();
		Input::onKey.Clear();
		Input::textPlace.reset();
		Input::onTouch.Clear();
	});
	return true;
}();

void Begin(const Event &event)
{
	state.touches.push_back({event.finger, TouchPhase::Began, event.position, Vec2(0), event.position});
	const WidgetTouch touch(event.position);
	state.widgetTouches.push_back(touch);
	Guard(nullptr, "a touch", [&] { Input::onTouch.Raise(touch.Touched()); });
	if (touch.IsForWidgetsOnly())
		Guard(nullptr, "a touch", [&] {
			Gestures::onTouchOverUI.Raise(
				{.fingerIndex = event.finger, .position = event.position, .startPosition = event.position});
		});
	else if (TouchCamera::AllowGestures())
		state.gestures.Begin(event.finger, event.position);
}

void HandOnTouch(const Event &event)
{
	state.lastTouch = event.position;
	if (event.phase == TouchPhase::Began)
		return Begin(event);
	auto touch = std::ranges::find_if(state.touches,
		[&](const Touch &other) { return other.finger == event.finger && other.phase != TouchPhase::Ended; });
	if (touch == state.touches.end())
		return;
	touch->moved += event.position - touch->position;
	touch->position = event.position;
	touch->phase = event.phase;
	WidgetTouch &widget = state.widgetTouches[touch - state.touches.begin()];
	widget.Move(event.position);
	if (event.phase == TouchPhase::Ended) {
		widget.End();
		state.gestures.End(event.finger, event.position);
	} else {
		state.gestures.Move(event.finger, event.position);
	}
}

void ForgetEnded()
{
	for (std::size_t i = state.touches.size(); i-- > 0;) {
		Touch &touch = state.touches[i];
		if (touch.phase == TouchPhase::Ended) {
			state.touches.erase(state.touches.begin() + i);
			state.widgetTouches.erase(state.widgetTouches.begin() + i);
		} else {
			touch.phase = TouchPhase::Resting;
			touch.moved = Vec2(0);
		}
	}
}

void NoticeHand()
{
	constexpr float trembling = 2; // pixels
	if (!state.touches.empty())
		state.lastDeed = Time::Real();
	if (glm::distance(state.pointer, state.restsAt) <= trembling)
		return;
	state.restsAt = state.pointer;
	state.lastMove = Time::Real();
}

void HandOnMouse()
{
	const float notches = std::exchange(state.wheelToCome, 0);
	if (notches != 0)
		state.lastDeed = Time::Real();
	const bool isTaken = notches != 0 && WidgetTouch::Roll(state.pointer, notches);
	const float height = ThisDevice().ScreenSize().y / Window::DesignSize.y;
	state.wheel = isTaken ? 0 : notches * 0.1f * std::clamp(2 * height - 1, 1.f, 3.f);
}

void HandOnKeys()
{
	state.letters = std::exchange(state.lettersToCome, {});
	state.keysHeld = std::exchange(state.keysTouched, {}) | state.keysDown;
	state.isBackKeyHeld = std::exchange(state.wasBackKeyPressed, false) || state.isBackKeyDown;
	for (const auto &tell : std::exchange(state.typed, {}))
		Guard(nullptr, "typing", tell);
}
}

void Input::Touch(TouchPhase phase, Vec2 position, int finger)
{
	state.pointer = position;
	// All moves of a finger within one frame count as one, together with its end. So its end still tells how fast the
	// finger was, and the view glides on.
	if (phase != TouchPhase::Began)
		std::erase_if(state.events,
			[finger](const Event &event) { return event.finger == finger && event.phase == TouchPhase::Moved; });
	state.events.push_back({phase, position, finger});
}

void Input::Pointer(Vec2 position)
{
	state.pointer = position;
}

void Input::Wheel(float notches)
{
	state.wheelToCome += notches;
}

void Input::BackKey(bool isHeld)
{
	state.isBackKeyDown = isHeld;
	state.wasBackKeyPressed |= isHeld;
}

void Input::Letter(char key)
{
	state.lettersToCome += key;
}

void Input::Hold(char letter, bool isHeld)
{
	state.keysDown[letter] = isHeld;
	state.keysTouched[letter] = state.keysTouched[letter] || isHeld;
}

void Input::Type(const std::string &text)
{
	if (!text.empty())
		state.typed.push_back([text] { onText.Raise(text); });
}

void Input::Compose(const std::string &text)
{
	state.typed.push_back([text] { onComposed.Raise(text); });
}

void Input::Press(Key key, bool isShiftHeld)
{
	state.typed.push_back([key, isShiftHeld] { onKey.Raise(key, isShiftHeld); });
}

const std::vector<::Touch> &Input::Touches()
{
	return state.touches;
}

bool Input::IsTouching()
{
	return std::ranges::any_of(state.touches, [](const ::Touch &touch) { return touch.phase != TouchPhase::Ended; });
}

Vec2 Input::LastTouchPosition()
{
	return state.lastTouch;
}

Vec2 Input::PointerPosition()
{
	return state.pointer;
}

bool Input::IsHandAtRest()
{
	constexpr double moment = 0.3; // longer than the usual pause within a double click
	return Time::Real() - std::max(state.lastDeed, state.lastMove) >= moment;
}

double Input::Rest()
{
	return Time::Real() - state.lastDeed;
}

bool Input::IsAnswering()
{
	return state.isAnswering;
}

float Input::WheelAxis()
{
	return state.wheel;
}

bool Input::IsPressed(char letter)
{
	return state.letters.find(letter) != std::string::npos;
}

bool Input::IsHeld(char letter)
{
	return state.keysHeld[letter];
}

Vec2 Input::KeyAxes()
{
	return {int(IsHeld('d')) - int(IsHeld('a')), int(IsHeld('w')) - int(IsHeld('s'))};
}

bool Input::IsBackKeyHeld()
{
	return state.isBackKeyHeld;
}

void Input::GiveDragsTo(Component &taker)
{
	for (std::size_t i = 0; i < state.touches.size(); i++)
		if (state.touches[i].phase != TouchPhase::Ended)
			state.widgetTouches[i].GiveDragsTo(taker);
}

void Input::HandOn()
{
	ForgetEnded();
	HandOnMouse();
	state.isAnswering = true;
	for (const Event &event : std::exchange(state.events, {}))
		HandOnTouch(event);
	state.isAnswering = false;
	NoticeHand();
	state.gestures.Rest();
	HandOnKeys();
}

void Input::LoseFocus()
{
	state.events.clear();
	for (std::size_t i = 0; i < state.touches.size(); i++)
		if (std::exchange(state.touches[i].phase, TouchPhase::Ended) != TouchPhase::Ended)
			state.widgetTouches[i].Cancel();
	state.gestures.Cancel();
	state.isBackKeyDown = false;
	state.keysDown.reset();
}
