#pragma once

#include "engine/Component.h"

class Sprite;

// Shows a part of a whole by filling a sprite from the left.
class ProgressBar : public Component {
public:
	Ref<Sprite> bar;   // by default the first sprite below this object
	Ref<Object> thumb; // follows the end of the bar

	// Sets the part of the bar that is filled, from 0 to 1. Values outside are brought inside; NaN counts as 0.
	void SetValue(float newValue);
	float Value() const { return value; }

protected:
	void OnCreated() override;

private:
	void Show();

	float value = 0;

	DESCRIBED(ProgressBar, Component)
};
