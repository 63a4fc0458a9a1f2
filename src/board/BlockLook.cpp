#include "board/BlockLook.h"

#include "core/AssetBundleMgr.h"
#include "engine/MeshRenderer.h"
#include "engine/World.h"
#include "garden/rules/Land.h"
#include "tilemap/OrientedBlock.h"

namespace {
constexpr char Smoke[] = "greyEffect";

const char *LookOn(const Land &land, Cell cell)
{
	if (!land.IsUnlocked(cell))
		return "Custom/TransparentGray";
	return land.IsClear(cell) ? "Legacy Shaders/Particles/Alpha Blended" : "Custom/Gray";
}

void ShowSmoke(Object &block, bool isSmoking)
{
	Ref<Object> smoke = block.Find(Smoke);
	if (!isSmoking)
		return DestroyNow(smoke);
	if (smoke)
		return;
	smoke = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, "yanwu");
	if (!smoke)
		return;
	smoke->SetName(Smoke);
	smoke->SetParent(block);
	smoke->SetLocalPosition({0, 0.01f, 0});
}
}

void ShowOnGround(Object &block, const Land &land, Cell cell)
{
	block.SetActive(land.IsHealed(cell) && (land.IsUnlocked(cell) || land.IsInMist(land.At(cell).area)));
	ShowSmoke(block, !land.IsClear(cell));
	const Ref<BlockSet> look = block.Get<BlockSet>();
	if (!look || !look->currentObject)
		return;
	for (const Ref<MeshRenderer> &part : look->currentObject->GetAllBelow<MeshRenderer>(true))
		part->material.SetShader(LookOn(land, cell));
}
