#pragma once

#include "engine/Camera.h"
#include "engine/draw/RenderTexture.h"

class Renderer;

// Shadows made of a picture of the things that cast them: a camera of its own sees only these things, and its picture
// lies dark on the ground.

// Shows the picture by the renderer beside it.
class ShadowRTTScript : public Component {
public:
	RenderTexture mRenderTexture;

protected:
	void OnFrame() override;

private:
	Ref<Renderer> mMaterial;

	DESCRIBED(ShadowRTTScript, Component)
};

// Has the camera paint into a picture of its own.
class ShadowManagerScript : public Component {
protected:
	void OnStart() override;

private:
	RenderTexture mRenderTexture;
	Ref<Camera> mCamera;
	Ref<ShadowRTTScript> mShadowRTTScript;

	DESCRIBED(ShadowManagerScript, Component)
};
