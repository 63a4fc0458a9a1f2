#include "screens/board/LandscapeScripts.h"

#include "board/ActorAI.h"
#include "config/AwardList.h"
#include "config/CommonTexts.h"
#include "config/LocManager.h"
#include "config/QVAudioSgl.h"
#include "config/TextOf.h"
#include "elements/DevourBlock.h"
#include "elements/FreeLayer.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "garden/ElementFactory.h"
#include "garden/rules/ElementId.h"
#include "model/ShopFactory.h"
#include "screens/board/LandscapeLevel.h"
#include "screens/home/ElementSeriesSmallItemScript.h"
#include "screens/home/NamedElements.h"
#include "screens/home/RewardCells.h"
#include "ui/UITextureInfo.h"
#include "windows/enFuncName.h"

#include <algorithm>

DESCRIBE(FenroLandscapeLevelScript, Open, mGrid, mCell, mReadyingObj, mBusinessObj, OnHelpClick, OnRewardClick,
	OnFindClick, OnVideoGamesCityClick)
DESCRIBE(FenroLandscapeRewardItemScript, mLabelLevel, mGrid, mCell, mGetAwardUnitObj)
DESCRIBE(FenroLandscapeRewardScript, Open, mItems)
DESCRIBE(FenroLandscapeUpgradeScript, Open, mGrid, mCell, ReceiveReward)
DESCRIBE(FenroLandscapeHelpScript, Open, mLeftTextureInfos, mRightTexture, mLabelLevel, mProgressValue, mGrid, mItem)
DESCRIBE(FenroFirstLandscapeHelpScript, Open)
DESCRIBE(FenroLandscapeDecorationTipScript, Open, mLabelTitle, mLabelDes, mTextureInfoBg, mTextureInfo, mTextureInfo2,
	mTextureInfo3)

namespace {
constexpr float LandscapeBannerTime = 2.5f; // seconds for which it cannot be closed
constexpr int ShownAwards = 2;

const RecordRef<QVGame::ParkRewardsItem> &RewardsRow(int blockId)
{
	return ElementFactory::GetInstance().ParkRewardsItem(elementId::KindOf(blockId));
}
}

void FenroLandscapeLevelScript::Open(int blockId, int seconds, const OnEventCallBack &speedUp)
{
	const auto window = RewardsRow(blockId) ? UIRootCacheManager::GetFunc<FenroLandscapeLevelScript>() : nullptr;
	if (!window)
		return;
	window->mBlockID = blockId;
	window->ShowGrowth(blockId);
	rewardCells::Show(*window->mGrid, window->mCell, LandscapeLevel::Of(blockId).awards);
	window->mReadyingObj->SetActive(true);
	window->mBusinessObj->SetActive(false);
	window->Begin(seconds, speedUp);
}

// Called when the rest is over: the landscape can be harvested again.
void FenroLandscapeLevelScript::OnTimeOver()
{
	CancelAllCalls();
	mReadyingObj->SetActive(false);
	mBusinessObj->SetActive(true);
}

void FenroLandscapeLevelScript::OnHelpClick()
{
	FenroLandscapeHelpScript::Open(mBlockID);
}

void FenroLandscapeLevelScript::OnRewardClick()
{
	FenroLandscapeRewardScript::Open(mBlockID);
}

void FenroLandscapeLevelScript::OnFindClick()
{
	namedElements::FindOnBoard(RewardsRow(mBlockID)->mParkID);
}

void FenroLandscapeLevelScript::OnVideoGamesCityClick()
{
	OpenWindow(enFuncName_FenroVideoGamesCityHelp, {elementId::KindOf(mBlockID)});
}

void FenroLandscapeRewardItemScript::SetDisplay(const std::string &awards, int level, bool isGot)
{
	mLabelLevel->SetText(Format(TextOf(CommonText::LevelNumber), level + 1));
	rewardCells::Show(*mGrid, mCell, awards);
	mGetAwardUnitObj->SetActive(isGot);
}

void FenroLandscapeRewardScript::Open(int blockId)
{
	const auto &row = RewardsRow(blockId);
	const auto window = row ? UIRootCacheManager::GetFunc<FenroLandscapeRewardScript>() : nullptr;
	if (!window)
		return;
	const int reached = ElementFactory::GetInstance().GetParkRewardsLevelExp(blockId).completed;
	const std::vector<Step> steps = ReadStepList(row->mParkReward);
	for (int i = 0; i < int(window->mItems.size()); i++) {
		window->mItems[i]->GetObject().SetActive(i < int(steps.size()));
		if (i < int(steps.size()))
			window->mItems[i]->SetDisplay(steps[i].awards, i + 1, i < reached);
	}
}

void FenroLandscapeUpgradeScript::Open(const EventArgs_Block_Devour &meal)
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroLandscapeUpgradeScript>())
		window->Add(ElementFactory::GetInstance().GetParkRewardsByExp(meal.beforeBlockId, meal.afterBlockId));
}

// Adds the awards of a level. Another level can be reached while the banner shows.
void FenroLandscapeUpgradeScript::Add(const std::vector<GSProto::AwardUnit> &awards)
{
	const bool isFirst = mAwardUnitList.empty();
	mAwardUnitList.insert(mAwardUnitList.end(), awards.begin(), awards.end());
	for (const GSProto::AwardUnit &award : awards) {
		if (award.iType == GSProto::enAwardType_Element)
			FreeLayer::UI2MapElementBubble(mBubble, award.iId, award.iVal);
		else
			ShopFactory::AddResource({award}, GetObject().Position());
	}
	ShowCells();
	if (!isFirst)
		return;
	AtEnd([bubble = mBubble] {
		if (bubble)
			bubble->GetObject().SetActive(true);
	});
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_PARK_LVUP);
	GetObject().Get<Animator>()->Play("LandscapeUpgrade");
	CallLater<&FenroLandscapeUpgradeScript::AnimationFinish>(LandscapeBannerTime);
}

void FenroLandscapeUpgradeScript::ShowCells()
{
	const std::size_t count = std::min<std::size_t>(mAwardUnitList.size(), ShownAwards);
	std::vector<Award> shown;
	for (auto award = mAwardUnitList.end() - count; award != mAwardUnitList.end(); ++award)
		shown.push_back({award->iType, award->iId, award->iVal});
	rewardCells::Show(*mGrid, mCell, WriteAwardList(shown));
}

void FenroLandscapeUpgradeScript::ReceiveReward()
{
	if (mIsAnimationFinish)
		CloseUI();
}

void FenroLandscapeHelpScript::Open(int blockId)
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroLandscapeHelpScript>())
		window->SetDisplay(blockId);
}

void FenroFirstLandscapeHelpScript::Open(int blockId)
{
	if (const auto window = UIRootCacheManager::GetFunc<FenroFirstLandscapeHelpScript>())
		window->SetDisplay(blockId);
}

void FenroLandscapeHelpScript::SetDisplay(int blockId)
{
	const auto &row = RewardsRow(blockId);
	if (!row)
		return;
	namedElements::Show(mLeftTextureInfos, row->mLeftElement);
	namedElements::Show(mRightTexture, row->mRightElement);
	const LandscapeLevel level = LandscapeLevel::Of(blockId);
	mLabelLevel->SetText(Format(TextOf(CommonText::LevelNumber), level.level));
	mProgressValue->SetValue(level.share);
	ShowChain(row->mParkID);
}

// Shows the chain of the food, up to the last element that the landscape eats.
void FenroLandscapeHelpScript::ShowChain(int element)
{
	for (const Ref<Object> &old : mGrid->GetObject().Children())
		DestroyNow(old);
	const ElementFactory &elements = ElementFactory::GetInstance();
	const auto chain = elements.GetElementItemListByType(elements.KindItem(element).mTypeId);
	for (std::size_t i = 0; i < chain.size(); i++) {
		const bool isLast = i + 1 == chain.size() || chain[i + 1]->mAddTargetPoint == 0;
		const Ref<Object> cell = AddChild(mGrid->GetObject(), mItem);
		cell->SetActive(true);
		cell->Get<ElementSeriesSmallItemScript>()->SetDisplay(chain[i]->mBlockID, !isLast);
		if (isLast)
			break;
	}
	mGrid->LayOut();
}

void FenroLandscapeDecorationTipScript::Open(int noticeId)
{
	const auto &notice = ElementFactory::GetInstance().NoticeBoxItem(noticeId);
	const auto window = UIRootCacheManager::GetFunc<FenroLandscapeDecorationTipScript>();
	if (!window || !notice)
		return;
	const LocManager &texts = LocManager::GetInstance();
	window->mLabelTitle->SetText(texts.GetText(notice->mName));
	const int lines[] = {notice->mDes, notice->mDes2, notice->mDes3};
	for (std::size_t i = 0; i < window->mLabelDes.size(); i++)
		window->mLabelDes[i]->SetText(texts.GetText(lines[i]));
	window->mTextureInfoBg->SetDisplay(notice->mWindowBg);
	window->mTextureInfo->SetDisplay(notice->mLeftElement);
	namedElements::Show(window->mTextureInfo2, notice->mRightElement);
	namedElements::Show(window->mTextureInfo3, notice->mMiddleElement);
	window->GetObject().Get<Animator>()->Play("Landscape2");
}
