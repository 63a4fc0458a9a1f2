#pragma once

#include "engine/Component.h"

// Beside a widget that is anchored to the screen: it keeps clear of what covers the screen's short sides, such as a
// notch.
class UISafeArea : public Component {
protected:
	void OnStart() override;
	void OnDestroyed() override;

private:
	void fitX();

	DESCRIBED(UISafeArea, Component)
};
