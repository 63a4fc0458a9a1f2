#pragma once

#include "engine/Component.h"

// On the object of a widget that is anchored to the screen: keeps it clear of what covers the screen's short sides,
// such as a notch.
class UISafeArea : public Component {
protected:
	void OnStart() override;
	void OnDestroyed() override;

private:
	void fitX();

	DESCRIBED(UISafeArea, Component)
};
