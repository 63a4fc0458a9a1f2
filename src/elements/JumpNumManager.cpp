#include "elements/JumpNumManager.h"

#include "board/TileMapEditorManager.h"
#include "core/AssetBundleMgr.h"
#include "elements/FenroHarvestTipScript.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "windows/HomeScreen.h"

DESCRIBE(JumpNumManager)

Vec3 JumpNumManager::OnScreens(Vec3 boardPosition)
{
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	const Ref<Camera> eye = board ? board->EditCamera() : nullptr;
	return homeScreen::PlaceOfPixel(eye ? eye->WorldToScreen(boardPosition) : Vec3(0));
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
	const Ref<Object> root = homeScreen::Tips();
	Ref<Object> tip =
		root ? AddChild(*root, AssetBundleMgr::GetAssetObject(BundleKind::Ui, templateName).Template()) : nullptr;
	if (tip)
		tip->SetPosition(position);
	return tip;
}
