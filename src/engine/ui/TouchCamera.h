#pragma once

#include "engine/Camera.h"

// For an object with a camera: what that camera sees on these layers can be touched, the topmost first. On the UI's
// camera a widget keeps its touch to itself; on the board's, buttons over the blocks leave it to the gestures as well.
// While a TouchCamera that keeps touches to itself is disabled, there are no gestures at all.
class TouchCamera : public Component {
public:
	LayerSet layers;
	bool keepsTouches = true;

	struct Target {
		Ref<Object> object;
		bool keepsTouches = false;
	};
	// Returns what lies under a point of the screen; no object where there is nothing to touch.
	static Target Find(Vec2 position);
	// Returns the topmost object that a camera sees on these layers at a point of the screen.
	static Ref<Object> Topmost(const Camera &camera, LayerMask layers, Vec2 position);
	static bool AllowGestures();

protected:
	void OnCreated() override;
	void OnDestroyed() override;

private:
	DESCRIBED(TouchCamera, Component)
};
