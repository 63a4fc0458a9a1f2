#include "core/GameTool.h"

#include "board/TileMap.h"
#include "core/AssetBundleMgr.h"
#include "engine/MeshRenderer.h"
#include "engine/World.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/SkeletalAnimation.h"

#include <algorithm>

namespace {
Ref<OrientedBlock> FindBlock(int elementID)
{
	auto place = TileMap::m_BlockSet->find(elementID);
	return place == TileMap::m_BlockSet->end() ? Ref<OrientedBlock>() : place->second;
}

bool IsEffect(const Object &part)
{
	return bool(part.Get<ParticleSystem>());
}

// An element with a single still picture needs no life of its own.
bool IsAlive(const Object &look, bool isShowEffect)
{
	if (look.GetBelow<SkeletalAnimation>())
		return true;
	return std::ranges::count_if(look.Children(),
			   [&](const Ref<Object> &part) { return part->IsActive() && (isShowEffect || !IsEffect(*part)); }) > 1;
}

// From the board's camera to that of the screens.
void MoveToScreens(const Object &look, bool isShowEffect)
{
	for (const Ref<Renderer> &renderer : look.GetAllBelow<Renderer>()) {
		Object &part = renderer->GetObject();
		if (IsEffect(part) && !isShowEffect)
			part.SetActive(false);
		else
			part.SetLayer(LayerOf("UI"));
	}
}
}

void GameTool::PlayParticle(std::string_view effectStr, Ref<Object> bindObj, Vec3 position, int sortOrder)
{
	Ref<Object> effect = CopyInactive(AssetBundleMgr::GetAssetObject(BundleKind::TankEffect, effectStr).Template());
	if (!effect)
		return;
	effect->SetParent(bindObj);
	effect->SetPosition(position);
	effect->SetActive(true);
	Renderer::SetSortingOrder(*effect, sortOrder);
	Ref<ParticleSystem> particles = effect->Get<ParticleSystem>();
	if (particles)
		particles->Play();
	DestroyLater(effect, particles ? particles->duration : 0);
}

GameTool::ElementPicture GameTool::GetElementTexture(
	int elementID, Ref<Object> parent, float fScale, int blockSkinId, bool isShowEffect)
{
	Ref<OrientedBlock> block = FindBlock(elementID);
	Ref<Object> look = block && block->Centre_Alone ? block->Centre_Alone->GetVariant(blockSkinId) : nullptr;
	if (!look)
		return {};
	if (!parent || !IsAlive(*look, isShowEffect)) {
		Ref<MeshRenderer> picture = look->GetBelow<MeshRenderer>();
		return {picture ? picture->material.texture : Texture(), nullptr};
	}

	Ref<Object> live = CopyInactive(look);
	MoveToScreens(*live, isShowEffect);
	// What lies on the board stands up in a window.
	const Vec3 place = live->LocalPosition();
	live->SetParent(parent);
	live->SetLocalPosition(Vec3(place.x, place.z, 0) * fScale);
	live->SetLocalAngles({90, 180, 0});
	live->SetLocalScale(Vec3(fScale));
	live->SetActive(true);
	return {{}, live};
}

Ref<OrientedBlock> GameTool::GetElementOb(int elementID, int blockSkinId)
{
	Ref<OrientedBlock> block = FindBlock(elementID);
	if (!block)
		return nullptr;
	block = Copy(Ref<Object>(block->GetObject()))->Get<OrientedBlock>();
	if (block->Centre_Alone) {
		block->Centre_Alone->SetIndex(blockSkinId);
		block->Centre_Alone->Show();
		MoveToScreens(block->GetObject(), true);
	}
	return block;
}
