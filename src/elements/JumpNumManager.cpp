#include "elements/JumpNumManager.h"

#include "board/OnScreens.h"
#include "core/AssetBundleMgr.h"
#include "elements/FenroHarvestTipScript.h"
#include "engine/World.h"
#include "windows/HomeScreen.h"

DESCRIBE(JumpNumManager)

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
