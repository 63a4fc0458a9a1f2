#pragma once

#include "core/enSound.h"
#include "engine/Component.h"
#include "engine/ui/TouchListener.h"

// Plays a sound when the Button on the same object is clicked.
class QVButtonSoundScript : public Component, public TouchListener {
public:
	void TouchClicked() override;

private:
	int buttonSoundID = enSound::KEY_UI_CLICK;

	DESCRIBED(QVButtonSoundScript, Component)
};
