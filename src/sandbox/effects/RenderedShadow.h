#pragma once

#include "engine/Camera.h"
#include "engine/draw/RenderTexture.h"

class Renderer;

// Shadows made of a picture of the things that cast them: a camera of its own sees only these things, and its picture
// lies dark on the ground.

// Shows the picture of the shadows on the renderer of the same object.
class ShadowRTTScript : public Component {
public:
	RenderTexture mRenderTexture;

protected:
	void OnFrame() override;

private:
	Ref<Renderer> mMaterial;

	DESCRIBED(ShadowRTTScript, Component)
};

// Makes the camera draw into a picture, and passes this picture to the ShadowRTTScript.
class ShadowManagerScript : public Component {
protected:
	void OnStart() override;

private:
	RenderTexture mRenderTexture;
	Ref<Camera> mCamera;
	Ref<ShadowRTTScript> mShadowRTTScript;

	DESCRIBED(ShadowManagerScript, Component)
};
