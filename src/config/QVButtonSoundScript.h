#pragma once

#include "core/enSound.h"
#include "engine/Component.h"
#include "engine/ui/TouchListener.h"

// What a button sounds like. It sits on the same object as the Button.
class QVButtonSoundScript : public Component, public TouchListener {
public:
	void TouchClicked() override;

private:
	int buttonSoundID = enSound::KEY_UI_CLICK;

	DESCRIBED(QVButtonSoundScript, Component)
};
