#pragma once

#include "engine/Component.h"
#include "engine/ui/TouchListener.h"

// The dark ground behind a window. A tap on it closes the window, as its cross does. It does nothing when the window
// has no cross, since that wants an answer, when it has a field to type in, or while a tutorial leads.
class Backdrop : public Component, public TouchListener {
public:
	void TouchClicked() override;

protected:
	void OnEnabled() override;

private:
	double mShownAt = 0;

	DESCRIBED(Backdrop, Component)
};
