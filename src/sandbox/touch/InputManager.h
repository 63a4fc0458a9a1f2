#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"

#include <string>

// What a stick on the screen tells: which one it is, and where it points. The axis is 1 long when it is pushed fully.
struct Joystick {
	std::string name;
	Vec2 axis{0};
};

// Passes on what the player does with the sticks and the fire button of a scene, so that the driver knows neither.
class InputManager : public Component {
public:
	Multicast<> mFireEvent;
	Multicast<const Joystick &> mJoystickMoveEvent, mJoystickStartEvent, mJoystickEndEvent;

	void OnJoystickStart(const Joystick &joystick) { mJoystickStartEvent.Raise(joystick); }
	void OnJoystickMove(const Joystick &joystick) { mJoystickMoveEvent.Raise(joystick); }
	void OnJoystickEnd(const Joystick &joystick) { mJoystickEndEvent.Raise(joystick); }
	void OnFire() { mFireEvent.Raise(); }

	DESCRIBED(InputManager, Component)
};
