#pragma once

#include "engine/Component.h"
#include "engine/ui/TouchListener.h"
#include "sandbox/touch/InputManager.h"

// The knob of a stick on the screen. It follows the finger as far as its radius, reports to the input manager where it
// points, under the name of its object, and springs back when the finger leaves.
class VirtualJoystick : public Component, public TouchListener {
public:
	float mRadius = 50; // in units of the interface

	void OnDrag(Vec2 movement);
	void OnEndDrag();

	void TouchDragStarted() override;
	void TouchDragged(Vec2 pixels) override;
	void TouchDragEnded() override { OnEndDrag(); }

	// Whether a pixel lies in the reach of any stick.
	static bool IsInReach(Vec2 pixel);

protected:
	void OnStart() override;
	void OnDisabled() override { OnEndDrag(); }

private:
	bool Reaches(Vec2 pixel) const;

	Ref<InputManager> mInputManager;
	Vec3 mInitPosition{0};
	bool mIsHeld = false;

	DESCRIBED(VirtualJoystick, Component)
};
