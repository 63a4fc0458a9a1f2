#include "elements/JumpNumManager.h"

#include "core/AssetBundleMgr.h"
#include "engine/World.h"
#include "screens/home/CounterFlight.h"
#include "screens/home/FenroHarvestTipScript.h"

DESCRIBE(JumpNumManager)

void JumpNumManager::PlayFenroHarvestTip(Vec3 position, int count, int itemID, float delay, float duration)
{
	if (Ref<Object> tip = AddTip("FenroHarvestTip", position))
		tip->Get<FenroHarvestTipScript>()->SetDisplay(count, itemID, delay, duration);
}

void JumpNumManager::PlaySuperFenroTip(Vec3 boardPosition, float delay, float duration)
{
	if (Ref<Object> tip = AddTip("FenroSuperTip", counterFlight::OnScreens(boardPosition)))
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
