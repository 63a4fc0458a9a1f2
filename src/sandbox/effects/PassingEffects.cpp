#include "sandbox/effects/PassingEffects.h"

#include "engine/Log.h"
#include "engine/MeshRenderer.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/SkeletalAnimation.h"

DESCRIBE(DissolveEffectPlay, mMaterials)
DESCRIBE(ParticleRecycleSelf)
DESCRIBE(DestroyAfterTime, lifetime, DestroyMe)
DESCRIBE(PlayEffectScript, mEffect, fdelayTime, fTime)

void DissolveEffectPlay::OnCreated()
{
	if (!mMaterials.empty())
		return;
	if (const Ref<SkeletalAnimation> figure = GetObject().Get<SkeletalAnimation>())
		mMaterials.emplace_back(figure);
	else if (const Ref<MeshRenderer> picture = GetObject().Get<MeshRenderer>())
		mMaterials.emplace_back(picture);
}

void DissolveEffectPlay::OnFrame()
{
	if (mMaterials.empty() || mDissolveThreshold <= 0)
		return;
	for (const Ref<Renderer> &shown : mMaterials)
		if (shown)
			shown->material.SetNumber("_DissolveThreshold", mDissolveThreshold);
	mDissolveThreshold -= Time::Delta();
}

void ParticleRecycleSelf::OnStart()
{
	startTime = Time::Game();
	if (const Ref<ParticleSystem> particles = GetObject().Get<ParticleSystem>())
		d = particles->duration;
	else
		LogWarning("This gameObject don't have Component ParticleSystem");
}

void ParticleRecycleSelf::OnFrame()
{
	if (Time::Game() - startTime > d)
		Destroy(GetObject());
}

void DestroyAfterTime::DestroyMe()
{
	Destroy(GetObject());
}

void PlayEffectScript::OnFrame()
{
	if (isFinish)
		return;
	if (fdelayTime > 0) {
		fdelayTime -= Time::Delta();
		return;
	}
	if (!mInstanceEffect && mEffect) {
		mInstanceEffect = CopyInactive(mEffect->GetObject());
		mInstanceEffect->SetPosition(GetObject().Position());
		mInstanceEffect->SetActive(true);
	}
	if (!mInstanceEffect || fTime <= 0)
		return;
	isFinish = true;
	mInstanceEffect->GetOrAdd<DestroyAfterTime>().lifetime = fTime;
}
