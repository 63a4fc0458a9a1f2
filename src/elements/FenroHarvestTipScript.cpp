#include "elements/FenroHarvestTipScript.h"

#include "config/ItemFactory.h"
#include "core/AssetBundleMgr.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"

DESCRIBE(FenroHarvestTipScript, mTextureInfo, mLabelNum)

void FenroHarvestTipScript::SetDisplay(int number, int itemId, float delay, float duration)
{
	const auto &item = ItemFactory::GetInstance().GetItem(itemId);
	mTextureInfo->GetObject().SetActive(bool(item));
	if (item)
		mTextureInfo->SetTexture(AssetBundleMgr::GetAssetObject(BundleKind::UiTexture, item->mSmallArtID).Picture());
	mLabelNum->SetText(ToText(number));
	FenroSuperTipScript::SetDisplay(delay, duration);
}
