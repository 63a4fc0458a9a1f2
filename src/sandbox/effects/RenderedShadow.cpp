#include "sandbox/effects/RenderedShadow.h"

#include "engine/Object.h"
#include "engine/Renderer.h"

DESCRIBE(ShadowRTTScript, mRenderTexture)
DESCRIBE(ShadowManagerScript, mRenderTexture, mCamera, mShadowRTTScript)

void ShadowRTTScript::OnFrame()
{
	if (!mMaterial)
		mMaterial = GetObject().Get<Renderer>();
	if (mMaterial)
		mMaterial->material.texture = mRenderTexture.GetTexture();
}

void ShadowManagerScript::OnStart()
{
	mCamera->GetObject().SetActive(true);
	mShadowRTTScript->GetObject().SetActive(true);
	mRenderTexture = mRenderTexture.Copy();
	mCamera->target = mRenderTexture;
	mShadowRTTScript->mRenderTexture = mRenderTexture;
}
