#pragma once

#include "engine/Math.h"

// What a component hears when the object that it sits on is touched. Every listener on the object hears it, so a
// button's action and its sound come from two components that do not know each other.
class TouchListener {
public:
	virtual ~TouchListener() = default;

	// True when a touch begins on the object, false when it ends, wherever that is.
	virtual void TouchPressed(bool isPressed) { (void)isPressed; }
	// It ended on the same object without a drag.
	virtual void TouchClicked() {}
	virtual void TouchDragStarted() {}
	virtual void TouchDragged(Vec2 pixels) { (void)pixels; }
	virtual void TouchDragEnded() {}

	// Lists say yes: they hear the drags and the wheel of everything below them too, unless something nearer does.
	virtual bool TakesDragsBelow() const { return false; }
	virtual void WheelRolled(float notches) { (void)notches; }
};
