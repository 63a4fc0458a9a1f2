#pragma once

#include "engine/Component.h"

class Sprite;

// Shows a part of a whole by filling a sprite from the left.
class ProgressBar : public Component {
public:
	Ref<Sprite> bar;
	Ref<Object> thumb; // follows the end of the bar

	// From 0 to 1. Anything outside is brought inside; no number at all counts as 0.
	void SetValue(float value);
	float Value() const { return value; }

	float value = 0;

protected:
	void OnEnabled() override;

	DESCRIBED(ProgressBar, Component)
};
