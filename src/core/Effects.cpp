#include "core/Effects.h"

#include "core/AssetBundleMgr.h"
#include "core/QVObjectPoolManager.h"
#include "engine/World.h"
#include "engine/motion/ParticleSystem.h"

namespace {
// Returns how many seconds the particles take; 0 without any.
float Play(Object &effect, int sortOrder)
{
	effect.SetActive(true);
	Renderer::SetSortingOrder(effect, sortOrder);
	Ref<ParticleSystem> particles = effect.Get<ParticleSystem>();
	if (!particles)
		return 0;
	particles->Play();
	return particles->duration;
}

float PlayBeside(Object &effect, Object &picture, bool isInFront)
{
	effect.SetParent(picture);
	effect.SetLocalPosition(Vec3(0));
	const Ref<Renderer> renderer = picture.Get<Renderer>();
	// A picture without a renderer is a widget. With the order 0, the effect is drawn right above it.
	return Play(effect, renderer ? renderer->sortingOrder + (isInFront ? 1 : -1) : 0);
}

Ref<Object> FromPool(std::string_view effectStr)
{
	Ref<QVObjectPoolRes> effect = QVObjectPoolManager::GetInstance().Aquire(effectStr);
	return effect ? Ref<Object>(effect->GetObject()) : nullptr;
}
}

void Effects::PlayParticle(std::string_view effectStr, Ref<Object> bindObj, Vec3 position, int sortOrder)
{
	Ref<Object> effect = CopyInactive(AssetBundleMgr::GetAssetObject(BundleKind::TankEffect, effectStr).Template());
	if (!effect)
		return;
	effect->SetParent(bindObj);
	effect->SetPosition(position);
	DestroyLater(effect, Play(*effect, sortOrder));
}

void Effects::PlayParticle(Ref<Object> effect, Object &bindObj, bool isInFront)
{
	if (effect)
		DestroyLater(effect, PlayBeside(*effect, bindObj, isInFront));
}

void Effects::PlayParticle(std::string_view effectStr, Object &bindObj, bool isInFront)
{
	PlayParticle(FromPool(effectStr), bindObj, isInFront);
}

void Effects::PlayParticleNotDestroy(Ref<Object> effect, Object &bindObj, bool isInFront)
{
	if (effect)
		PlayBeside(*effect, bindObj, isInFront);
}

void Effects::PlayParticleNotDestroy(std::string_view effectStr, Object &bindObj, bool isInFront)
{
	PlayParticleNotDestroy(FromPool(effectStr), bindObj, isInFront);
}
