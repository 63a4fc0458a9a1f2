#pragma once

#include "engine/Component.h"

// Shows its object for some seconds each time the object is activated.
class EffectTimeScript : public Component {
protected:
	void OnEnabled() override { currentTime = 0; }
	void OnFrame() override;

private:
	float mEffectTime = 2.5f; // set by the template
	float currentTime = 0;

	DESCRIBED(EffectTimeScript, Component)
};
