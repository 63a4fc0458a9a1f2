#include "elements/JumpNumManager.h"

#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "elements/FenroHarvestTipScript.h"
#include "engine/Camera.h"
#include "engine/World.h"

DESCRIBE(JumpNumManager)

Vec3 JumpNumManager::OnScreens(Vec3 boardPosition)
{
	Ref<Object> screens = FindObject("/UILoginRoot/UICamera");
	Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	Ref<Camera> eye = board ? board->EditCamera() : nullptr;
	const Vec3 pixel = eye ? eye->WorldToScreen(boardPosition) : Vec3(0);
	return screens ? Vec3(Vec2(screens->Get<Camera>()->ScreenToWorld(pixel)), 0) : Vec3(0);
}

void JumpNumManager::PlayFenroHarvestTip(Vec3 position, int count, int itemID, float delay, float duration)
{
	if (Ref<Object> tip = AddTip("FenroHarvestTip", position))
		tip->Get<FenroHarvestTipScript>()->SetDisplay(count, itemID, delay, duration);
}

void JumpNumManager::PlaySuperFenroTip(Vec3 boardPosition, float delay, float duration)
{
	if (Ref<Object> tip = AddTip("FenroSuperTip", OnScreens(boardPosition)))
		tip->Get<FenroSuperTipScript>()->SetDisplay(delay, duration);
}

Ref<Object> JumpNumManager::AddTip(std::string_view templateName, Vec3 position)
{
	Ref<Object> root = FindObject("/UILoginRoot/TipRoot");
	Ref<Object> tip =
		root ? AddChild(*root, AssetBundleMgr::GetAssetObject(BundleKind::Ui, templateName).Template()) : nullptr;
	if (tip)
		tip->SetPosition(position);
	return tip;
}
