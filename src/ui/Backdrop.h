#pragma once

#include "engine/Component.h"
#include "engine/ui/TouchListener.h"

// The dark area behind a window. A tap on it closes the window, like the window's close button. It does nothing when
// the window has no close button, and so waits for an answer, when the window has an input field, or while a tutorial
// is running.
class Backdrop : public Component, public TouchListener {
public:
	void TouchClicked() override;

protected:
	void OnEnabled() override;

private:
	double mShownAt = 0;

	DESCRIBED(Backdrop, Component)
};
