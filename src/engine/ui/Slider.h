#pragma once

#include "engine/Binding.h"
#include "engine/ui/TouchListener.h"

// Lets the player set the progress bar on the same object: the bar follows the finger.
class Slider : public Component, public TouchListener {
public:
	Binding changed;

	float Value() const;
	void SetValue(float value);

	void TouchPressed(bool isPressed) override;
	void TouchDragged(Vec2 pixels) override;

private:
	void FollowFinger();

	DESCRIBED(Slider, Component)
};
