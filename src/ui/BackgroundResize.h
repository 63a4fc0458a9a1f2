#pragma once

#include "engine/Component.h"

class Camera;

// On the object of a background that stands in the scene, not among the widgets: scales the background so that it
// covers all that a camera sees, whatever the shape of the screen.
class SpriteResizeScript : public Component {
protected:
	void OnFrame() override;

private:
	Ref<Camera> mCamera; // filled in by the template

	DESCRIBED(SpriteResizeScript, Component)
};

// Does the same for an animated figure below a UIRoot, which is drawn in the root's units.
class SkeldaBgResizeScript : public Component {
protected:
	void OnFrame() override;

private:
	Ref<Camera> mCamera; // filled in by the template

	DESCRIBED(SkeldaBgResizeScript, Component)
};
