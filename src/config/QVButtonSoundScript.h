#pragma once

#include "core/enSound.h"
#include "engine/Component.h"
#include "engine/ui/TouchListener.h"

// What a button sounds like. It sits beside the Button on the same object.
class QVButtonSoundScript : public Component, public TouchListener {
public:
	void TouchClicked() override;

private:
	int buttonSoundID = enSound::KEY_UI_CLICK;

	DESCRIBED(QVButtonSoundScript, Component)
};
