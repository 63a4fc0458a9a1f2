#include "board/BoardEffects.h"

#include "board/BoardView.h"
#include "core/AssetBundleMgr.h"
#include "core/Effects.h"
#include "engine/MeshRenderer.h"
#include "engine/World.h"
#include "engine/motion/Tweens.h"
#include "tilemap/BlockSet.h"

namespace {
void AddEffect(std::string_view name, Object &block, float seconds)
{
	Ref<Object> effect = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, name);
	if (!effect)
		return;
	effect->SetParent(block);
	effect->SetPosition(boardView::MiddleOf(block));
	DestroyLater(effect, seconds);
}
}

void AddBornEffect(Object &block)
{
	AddEffect("guangshu", block, 5);
}

void AddBornEffect2(Object &pet)
{
	AddEffect("guangshu_chusheng", pet, 10);
}

void AddHitGroundEffect(Object &block)
{
	AddEffect("dimian_baodian", block, 1);
}

void AddShine(Object &block)
{
	constexpr float brightness = 0.8f, seconds = 0.2f, height = 0.0001f;
	const Ref<BlockSet> look = block.Get<BlockSet>();
	const Ref<MeshRenderer> picture =
		look && look->currentObject ? look->currentObject->GetBelow<MeshRenderer>() : Ref<MeshRenderer>();
	if (!picture)
		return;
	const Ref<Object> light = NewObject("Shine");
	light->SetParent(picture->GetObject(), false);
	light->SetLocalPosition({0, height, 0});
	auto &shape = light->Add<MeshRenderer>();
	shape.size = picture->size;
	shape.pivot = picture->pivot;
	shape.material.texture = picture->material.texture;
	shape.material.SetShader("Legacy Shaders/Particles/Additive");
	auto &fade = light->Add<AlphaTween>();
	fade.from = brightness;
	fade.to = 0;
	fade.duration = seconds;
	fade.Restart();
	DestroyLater(light, seconds);
}

void MoveLook(Object &shown, Vec3 to, float seconds, const Curve &curve)
{
	auto &way = shown.GetOrAdd<PositionTween>();
	way.from = shown.LocalPosition();
	way.to = to;
	way.duration = seconds;
	way.curve = curve;
	way.Restart();
}

void ScaleLook(Object &shown, Vec3 from, Vec3 to, float seconds, const Curve &curve, TweenMethod method)
{
	auto &growth = shown.GetOrAdd<ScaleTween>();
	growth.from = from;
	growth.to = to;
	growth.duration = seconds;
	growth.method = method;
	growth.curve = curve;
	growth.Restart();
}

void PlaySellEffect(const Object &block)
{
	Effects::PlayParticle("effect_chushou", block.Parent(), block.Position(), 1); // the block itself disappears at once
}
