#include "sandbox/touch/TapwellScreenTouch.h"

#include "engine/Device.h"
#include "engine/Guard.h"
#include "engine/Log.h"
#include "engine/Object.h"
#include "engine/PerRun.h"
#include "engine/input/Touches.h"
#include "login/CurrentBattle.h"
#include "sandbox/touch/VirtualJoystick.h"

#include <functional>

DESCRIBE(TapwellScreenTouch, enable, isActivated, isSwipeIn, isSwipeOut, offset, scale, interaction, useBroadcast,
	receiverObject, messageMode, useSpecificalMethod, downMethodName, pressMethodName, upMethodName)

TapwellScreenTouch::Event TapwellScreenTouch::On_ScreenTouchDown, TapwellScreenTouch::On_ScreenTouchPress,
	TapwellScreenTouch::On_ScreenTouchUp, TapwellScreenTouch::On_ScreenSimpleTapDown;

namespace {
constexpr float ScreenHeight = 640; // in units of the interface

const bool beginsAnew = [] {
	OnRunEnd([] {
		for (TapwellScreenTouch::Event *event :
			{&TapwellScreenTouch::On_ScreenTouchDown, &TapwellScreenTouch::On_ScreenTouchPress,
				&TapwellScreenTouch::On_ScreenTouchUp, &TapwellScreenTouch::On_ScreenSimpleTapDown})
			event->Clear();
	});
	return true;
}();

// Whether a stick gets this touch: the sticks get all touches in their reach, except in the first battle, in which the
// player is guided.
bool BelongsToStick(const Gesture &gesture)
{
	return !currentBattle->isGuidePending && VirtualJoystick::IsInReach(gesture.position);
}

void SendTo(Object &object, const std::string &message, const Value &sender)
{
	std::vector<Ref<Component>> receivers;
	for (const auto &component : object.Components())
		if (component->GetDescription().FindOperation(message))
			receivers.emplace_back(component.get());
	for (const Ref<Component> &receiver : receivers)
		Guard(receiver.Get(), "a message", [&] {
			if (receiver)
				CallByName(*receiver, message, {&sender, 1});
		});
}
}

void TapwellScreenTouch::SetAnchor(ScreenTouchAnchor newAnchor)
{
	anchor = newAnchor;
	ComputeButtonAnchor(anchor);
}

void TapwellScreenTouch::SetOffset(Vec2 newOffset)
{
	offset = newOffset;
	ComputeButtonAnchor(anchor);
}

void TapwellScreenTouch::SetScale(Vec2 newScale)
{
	scale = newScale;
	ComputeButtonAnchor(anchor);
}

void TapwellScreenTouch::ComputeButtonAnchor(ScreenTouchAnchor)
{
	const Vec2 pixels = ThisDevice().ScreenSize();
	screenTouchRect = {offset.x, offset.y, offset.x + ScreenHeight * pixels.x / pixels.y, offset.y + ScreenHeight};
}

bool TapwellScreenTouch::Covers(const Gesture &gesture) const
{
	const Vec2 pixels = ThisDevice().ScreenSize();
	return screenTouchRect.Contains(
		Vec2(gesture.position.x, pixels.y - gesture.position.y) * (ScreenHeight / pixels.y));
}

void TapwellScreenTouch::OnStart()
{
	buttonState = ButtonState::None;
	ComputeButtonAnchor(anchor);
}

void TapwellScreenTouch::OnEnabled()
{
	Gestures::onTouchStart.Add(Bind<&TapwellScreenTouch::On_TouchStart>(this));
	Gestures::onTouchDown.Add(Bind<&TapwellScreenTouch::On_TouchDown>(this));
	Gestures::onTouchUp.Add(Bind<&TapwellScreenTouch::On_TouchUp>(this));
	Gestures::onSimpleTap.Add(Bind<&TapwellScreenTouch::On_SampleTap>(this));
}

void TapwellScreenTouch::OnDisabled()
{
	Gestures::onTouchStart.Remove(Bind<&TapwellScreenTouch::On_TouchStart>(this));
	Gestures::onTouchDown.Remove(Bind<&TapwellScreenTouch::On_TouchDown>(this));
	Gestures::onTouchUp.Remove(Bind<&TapwellScreenTouch::On_TouchUp>(this));
	Gestures::onSimpleTap.Remove(Bind<&TapwellScreenTouch::On_SampleTap>(this));
}

void TapwellScreenTouch::OnFrame()
{
	if (buttonState == ButtonState::Up)
		buttonState = ButtonState::None;
	if (Input::IsTouching())
		return;
	screenTouchFingerIndex = -1;
	buttonState = ButtonState::None;
}

void TapwellScreenTouch::Press(const Gesture &gesture)
{
	buttonState = ButtonState::Down;
	frame = 0;
	screenTouchFingerIndex = gesture.fingerIndex;
	RaiseEvent(MessageName::On_ScreenTouchDown, gesture);
}

void TapwellScreenTouch::On_TouchStart(const Gesture &gesture)
{
	if (!BelongsToStick(gesture) && Covers(gesture) && Reacts())
		Press(gesture);
}

void TapwellScreenTouch::On_TouchDown(const Gesture &gesture)
{
	const bool mayComeIn = isSwipeIn && buttonState == ButtonState::None;
	if (BelongsToStick(gesture) || (gesture.fingerIndex != screenTouchFingerIndex && !mayComeIn))
		return;
	if (Covers(gesture) && Reacts()) {
		frame++;
		const bool isDown = buttonState == ButtonState::Down || buttonState == ButtonState::Press;
		if (isDown && frame >= 2) {
			buttonState = ButtonState::Press;
			RaiseEvent(MessageName::On_ScreenTouchPress, gesture);
		} else if (buttonState == ButtonState::None) {
			Press(gesture);
		}
	} else if (buttonState == ButtonState::Press && isSwipeOut) {
		RaiseEvent(MessageName::On_ScreenTouchPress, gesture);
	} else if (buttonState == ButtonState::Press) {
		screenTouchFingerIndex = -1;
		buttonState = ButtonState::None;
	}
}

void TapwellScreenTouch::On_TouchUp(const Gesture &gesture)
{
	if (BelongsToStick(gesture) || gesture.fingerIndex != screenTouchFingerIndex)
		return;
	const bool isOn = Covers(gesture) || (isSwipeOut && buttonState == ButtonState::Press);
	buttonState = ButtonState::Up;
	screenTouchFingerIndex = -1;
	if (isOn && Reacts())
		RaiseEvent(MessageName::On_ScreenTouchUp, gesture);
}

void TapwellScreenTouch::On_SampleTap(const Gesture &gesture)
{
	if (VirtualJoystick::IsInReach(gesture.position) && Reacts())
		RaiseEvent(MessageName::On_ScreenSimpleTap, gesture);
}

void TapwellScreenTouch::RaiseEvent(MessageName msg, const Gesture &gesture)
{
	if (interaction != InteractionType::Event)
		return;
	if (useBroadcast)
		return Send(MessageOf(msg));
	Event *const events[] = {&On_ScreenTouchDown, &On_ScreenTouchPress, &On_ScreenTouchUp, &On_ScreenSimpleTapDown};
	events[int(msg)]->Raise(gesture);
}

std::string TapwellScreenTouch::MessageOf(MessageName msg) const
{
	constexpr const char *names[] = {
		"On_ScreenTouchDown", "On_ScreenTouchPress", "On_ScreenTouchUp", "On_ScreenSimpleTap"};
	const std::string own[] = {downMethodName, pressMethodName, upMethodName, ""};
	return useSpecificalMethod && !own[int(msg)].empty() ? own[int(msg)] : names[int(msg)];
}

void TapwellScreenTouch::Send(const std::string &message)
{
	const std::string &name = GetObject().Name();
	if (!receiverObject)
		return LogError("Button : " + name + " : you must setup receiver gameobject");
	switch (messageMode) {
	case Broadcast::SendMessage:
		return SendTo(*receiverObject, message, name);
	case Broadcast::SendMessageUpwards:
		for (Ref<Object> receiver = receiverObject; receiver; receiver = receiver->Parent())
			SendTo(*receiver, message, name);
		return;
	case Broadcast::BroadcastMessage: {
		const std::function<void(Object &)> sendDown = [&](Object &receiver) {
			SendTo(receiver, message, name);
			for (const Ref<Object> &child : receiver.Children())
				if (child)
					sendDown(*child);
		};
		return sendDown(*receiverObject);
	}
	}
}
