#pragma once

#include "engine/Component.h"
#include "engine/ui/TouchListener.h"

// The dusk behind a window. A tap on it closes the window as its cross does. Without a cross the window wants an
// answer; one with a field to type in stays, and so do all while a tutorial leads.
class Backdrop : public Component, public TouchListener {
public:
	void TouchClicked() override;

protected:
	void OnEnabled() override;

private:
	double mShownAt = 0;

	DESCRIBED(Backdrop, Component)
};
