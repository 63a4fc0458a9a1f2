#include "board/BoardEffects.h"

#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "core/GameTool.h"
#include "engine/World.h"

namespace {
void AddEffect(std::string_view name, Object &block, float seconds)
{
	Ref<Object> effect = AssetBundleMgr::GetAssetGameObjectInstance(BundleKind::Ui, name);
	if (!effect)
		return;
	effect->SetParent(block);
	effect->SetPosition(TileMapEdit::getBlockCenterPos(block));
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

void PlaySellEffect(const Object &block)
{
	GameTool::PlayParticle(
		"effect_chushou", TileMapEditorManager::instance->Elements()->GetObject(), block.Position(), 1);
}
