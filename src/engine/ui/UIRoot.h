#pragma once

#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"

// The top of a scene's screens. It scales what lies below so that the screen is as many units high as the design wants,
// whatever its pixels; the UI camera's half height is 1.
class UIRoot : public Component {
public:
	float manualHeight = 640;

	Vec2 ScreenSize() const; // in units
	// The view has another size or shape; widgets have already followed.
	static Multicast<> onScreenChanged;

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	Vec2 mPixels{0};

	DESCRIBED(UIRoot, Component)
};
