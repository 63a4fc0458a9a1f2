#include "screens/home/HelpScripts.h"

#include "config/Currencies.h"
#include "config/ItemFactory.h"
#include "config/StepList.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "model/OwnedItems.h"
#include "screens/home/NamedElements.h"
#include "screens/home/RewardCells.h"
#include "ui/MaterialItemScript.h"
#include "ui/UIRichText.h"
#include "ui/UITextureInfo.h"

#include <algorithm>

DESCRIBE(FenroNoticeSuperFenroScript, Open)
DESCRIBE(FenroNoSpecialGoldTipScript, Open, mLabelTitle, mLabelContent, mGrid)
DESCRIBE(
	FenroUniversalCrystalHelpScript, Open, mRichLabelDes, mTextureCystal, mTextureBeforeElments, mTextureAfterElements)
DESCRIBE(FenroVideoGamesCityHelpScript, Open, mLeftTexturesInfo, mRightTextureInfo, mItem, mGrid)
DESCRIBE(TuvoClearBlockScript, OnCloseClick)
DESCRIBE(TuvoClearBlockSgl)

void FenroNoSpecialGoldTipScript::Open(const GSProto::AwardUnit &missing)
{
	const Currency *currency = Currency::Of(missing.iId);
	const auto window = currency ? UIRootCacheManager::GetFunc<FenroNoSpecialGoldTipScript>() : nullptr;
	if (!window)
		return;
	window->mLabelTitle->SetText(TextOf(currency->missingText));
	window->mLabelContent->SetText(TextOf(currency->moreText));
	for (const Ref<Object> &old : window->mGrid->GetObject().Children())
		DestroyNow(old);
	const Ref<Object> cell =
		AddChild(window->mGrid->GetObject(), AssetBundleMgr::GetAssetObject(BundleKind::Ui, "MaterialItem").Template());
	cell->Get<MaterialItemScript>()->SetDisplay(currency->item, OwnedItems::CountOf(currency->item), missing.iVal);
	window->mGrid->LayOut();
}

void FenroUniversalCrystalHelpScript::Open(int iNoticeID)
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroUniversalCrystalHelpScript>())
		window->SetDisplay(iNoticeID);
}

void FenroUniversalCrystalHelpScript::SetDisplay(int notice)
{
	const auto &row = ElementFactory::GetInstance().NoticeBoxItem(notice);
	if (!row)
		return;
	mRichLabelDes->Set(TextOf(row->mDes));
	namedElements::Show(mTextureCystal, row->mLeftElement);
	for (const auto &picture : mTextureBeforeElments)
		namedElements::Show(picture, row->mMiddleElement);
	for (const auto &picture : mTextureAfterElements)
		namedElements::Show(picture, row->mRightElement);
	GetObject().Get<Animator>()->Play("UniversalCrystalHelp");
}

void FenroVideoGamesCityHelpScript::Open(int iBlockID)
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroVideoGamesCityHelpScript>())
		window->SetDisplay(iBlockID);
}

void FenroVideoGamesCityHelpScript::SetDisplay(int block)
{
	const auto &park = ElementFactory::GetInstance().ParkRewardsItem(block);
	if (!park)
		return;
	namedElements::Show(mLeftTexturesInfo, park->mLeftElement);
	namedElements::Show(mRightTextureInfo, park->mRightElement);
	std::string awards;
	for (const Step &step : ReadStepList(park->mParkReward))
		awards += (awards.empty() ? "" : "#") + step.awards;
	rewardCells::Show(*mGrid, mItem, awards);
}

void TuvoClearBlockScript::OnCloseClick()
{
	TuvoClearBlockSgl::PopHidden();
}
