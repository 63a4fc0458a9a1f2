#pragma once

#include "engine/Binding.h"
#include "engine/Handler.h"
#include "engine/ui/TouchListener.h"

#include <string>

// Makes an object touchable and does something when it is clicked. It is touched on the area of the object's widget, or
// of all widgets below when it has none; a collider in the template takes the place of that. Disabled it does nothing
// and may look paler.
//
// While it is pressed, a button whose sprite `x` has a partner `x_down` shows that one, and what lies on the button
// moves down with it. All others become a little smaller.
class Button : public Component, public TouchListener {
public:
	Binding click;
	Multicast<> onClick;
	float pressedScale = 0.94f;
	Color disabledColor;   // the colour of the object's widget while the button is disabled
	bool isSwitch = false; // each click turns it on or off, so a double click counts as one

	void TouchPressed(bool isPressed) override;
	void TouchClicked() override;

protected:
	void OnCreated() override;
	void OnEnabled() override;
	void OnDisabled() override;

private:
	void ShowEnabled(bool isEnabled);
	void PressFace(const std::string &pressedSprite);
	void ReleaseFace();
	void MoveWhatLiesOnIt(float up);

	Vec3 mScale{1};
	bool mIsPressed = false;
	std::string mFace; // the normal sprite, while the pressed one is shown
	bool mLooksDisabled = false;
	Color mColor;

	DESCRIBED(Button, Component)
};
