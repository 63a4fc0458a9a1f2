#pragma once

#include "engine/Math.h"

// The interface of components that are notified when their object is touched. All listeners on the object are called,
// so a button's action and its sound come from two components that do not know each other.
class TouchListener {
public:
	virtual ~TouchListener() = default;

	// Called with true when a touch begins on the object, and with false when that touch ends, wherever the finger is
	// then.
	virtual void TouchPressed(bool isPressed) { (void)isPressed; }
	// Called when a touch ends on the object on which it began, without a drag.
	virtual void TouchClicked() {}
	virtual void TouchDragStarted() {}
	virtual void TouchDragged(Vec2 pixels) { (void)pixels; }
	virtual void TouchDragEnded() {}

	// Whether the listener also gets the drags and the wheel of everything below its object, unless something nearer
	// takes them. Lists do.
	virtual bool TakesDragsBelow() const { return false; }
	virtual void WheelRolled(float notches) { (void)notches; }
};
