#pragma once

#include "engine/Component.h"

class Camera;

// Backgrounds that stand in the scene and not among the widgets: they cover all that a camera sees, whatever the shape
// of the screen.

class SpriteResizeScript : public Component {
protected:
	void OnFrame() override;

private:
	Ref<Camera> mCamera; // filled in by the template

	DESCRIBED(SpriteResizeScript, Component)
};

// For a figure that is drawn in the units of the screens.
class SkeldaBgResizeScript : public Component {
protected:
	void OnFrame() override;

private:
	Ref<Camera> mCamera; // filled in by the template

	DESCRIBED(SkeldaBgResizeScript, Component)
};
