#include "screens/home/HelpScripts.h"

#include "config/StepList.h"
#include "config/TextOf.h"
#include "core/AssetBundleMgr.h"
#include "engine/World.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "model/ItemFactory.h"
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

namespace {
constexpr int FirstTitle = 2283, FirstText = 2286; // of the conches; clover and flowers follow
const Color Brown{174 / 255.f, 74 / 255.f, 25 / 255.f, 1};
}

void FenroNoSpecialGoldTipScript::Open(const GSProto::AwardUnit &missing)
{
	const auto window = UIRootCacheManager::GetFunc<FenroNoSpecialGoldTipScript>();
	const auto &item = ItemFactory::GetInstance().GetItemOfCounter(missing.iId);
	if (!window || !item)
		return;
	const int kind = std::clamp(missing.iId - eP_Conch, 0, 2);
	window->mLabelTitle->SetText(TextOf(FirstTitle + kind));
	window->mLabelContent->SetText(TextOf(FirstText + kind));
	for (const Ref<Object> &old : window->mGrid->GetObject().Children())
		DestroyNow(old);
	const Ref<Object> cell =
		AddChild(window->mGrid->GetObject(), AssetBundleMgr::GetAssetObject(BundleKind::Ui, "MaterialItem").Template());
	cell->Get<MaterialItemScript>()->SetDisplay(
		item->mID, std::max(0, BoardCounters::GetInstance().Get(ePropId(missing.iId))), missing.iVal);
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
	mRichLabelDes->Set(TextOf(row->mDes), Brown);
	namedElements::Show(mTextureCystal, row->mLeftElement);
	for (const auto &picture : mTextureBeforeElments)
		namedElements::Show(picture, row->mMiddleElement);
	for (const auto &picture : mTextureAfterElements)
		namedElements::Show(picture, row->mRightElement);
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
