#pragma once

#include "engine/Binding.h"
#include "engine/ui/TouchListener.h"

// A box that the player ticks.
class Toggle : public Component, public TouchListener {
public:
	Binding changed;

	bool IsOn() const { return isOn; }
	void SetOn(bool newOn);

	void TouchClicked() override { SetOn(!isOn); }

protected:
	void OnCreated() override;

private:
	bool isOn = false;
	Ref<Object> tick;

	DESCRIBED(Toggle, Component)
};
