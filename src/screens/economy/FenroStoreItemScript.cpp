#include "screens/economy/FenroStoreItemScript.h"

#include "config/CommonTexts.h"
#include "config/ItemFactory.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/input/Collider.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/OpenMap.h"
#include "model/Ledger.h"
#include "model/OpenFunctions.h"
#include "model/OwnPlayer.h"
#include "model/ShopFactory.h"
#include "model/TankSystem.h"
#include "platform/AdManager.h"
#include "platform/IAPTools.h"
#include "screens/economy/FenroRotaryScript.h"
#include "screens/economy/FenroStoreScript.h"
#include "screens/economy/GiftGoods.h"
#include "ui/ButtonColor.h"
#include "ui/Countdown.h"
#include "ui/PriceFigure.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroStoreItemScript, mTextureInfoIcon, mLabelName, mTextureInfoCostIcon, mLabelCost, mAdBtnObj, mCostBtnObj,
	mRewardBtnObj, mLabelTake, mSpriteTake, mRewardObj, mTextureInfoReward, mLabelReward, mRewardAddObj,
	mLabelRewardAdd, mTimeObj, mLabelTime, mLockObj, mLightObj, mSaleStateObj, mLabelSaleState, mWorthObj, mLabelWorth,
	mRedObj, mPrice, OnBtnClick)

namespace {
// Numbers of texts.
constexpr int Take = 504, Film = 507, OpensWithLevel = 509, ComesLater = 511, ComeBack = 674, Locked = 865,
			  NoFilm = 1096, Spin = 63215;
}

void FenroStoreItemScript::SetDisplay(const FenroStoreData &data)
{
	mData = data;
	CancelAllCalls();
	Countdown::Of(*this).Stop();
	for (const Ref<Object> &part :
		{mRewardObj, mRewardAddObj, mTimeObj, mLockObj, mLightObj, mSaleStateObj, mWorthObj, mRedObj})
		part->SetActive(false);
	mTextureInfoIcon->GetObject().SetActive(!data.mTextureIcon.empty());
	if (!data.mTextureIcon.empty())
		mTextureInfoIcon->SetDisplay(data.mTextureIcon);
	mLabelName->SetText(data.mLabelName);
	switch (data.type) {
	case FenroStoreTypeItem_UnLock:
	case FenroStoreTypeItem_UnOpen:
		mLabelName->SetText(data.type == FenroStoreTypeItem_UnOpen ? TextOf(ComesLater)
																   : Format(TextOf(OpensWithLevel), data.iUnLockLevel));
		mLockObj->SetActive(true);
		return ShowTake(false, Locked);
	case FenroStoreTypeItem_LimitGift:
		mRedObj->SetActive(!data.isGet);
		ShowTake(!data.isGet, data.isGet ? ComeBack : Spin);
		if (data.isGet)
			return ShowCountdown();
		ShowGoods();
		return mLabelReward->SetText("???");
	case FenroStoreTypeItem_AdGift:
		mLabelName->SetText(TextOf(Film));
		mRedObj->SetActive(!data.isGet);
		if (data.isGet)
			return ShowTake(false, NoFilm);
		ShowGoods();
		return ShowButton(mAdBtnObj);
	case FenroStoreTypeItem_Normal:
		ShowGoods();
		if (!data.mCost)
			return ShowTake(!data.isGet, data.isGet ? CommonText::Taken : Take);
		PriceFigure::Of(*mLabelCost).Show({*data.mCost});
		if (const auto &item = ItemFactory::GetInstance().GetItem(data.mCost->iId, data.mCost->iType, 0))
			mTextureInfoCostIcon->SetDisplay(item->mSmallArtID);
		return ShowButton(mCostBtnObj);
	case FenroStoreTypeItem_TopUp:
		ShowGoods();
		mPrice->Show(data.mStrStoreID);
		mSaleStateObj->SetActive(!data.mSaleState.empty());
		mLabelSaleState->SetText(data.mSaleState);
		mWorthObj->SetActive(!data.mWorth.empty());
		mLabelWorth->SetText("+" + data.mWorth);
		return ShowButton(mRewardBtnObj);
	}
}

void FenroStoreItemScript::ShowButton(const Ref<Object> &button)
{
	for (const Ref<Object> &face : {mAdBtnObj, mCostBtnObj, mRewardBtnObj})
		face->SetActive(face == button);
}

void FenroStoreItemScript::ShowTake(bool isOpen, int text)
{
	ShowButton(mRewardBtnObj);
	mLightObj->SetActive(isOpen);
	mLabelTake->SetText(TextOf(text));
	SetButtonColor(*mSpriteTake, *mLabelTake, isOpen ? ButtonColor::Green : ButtonColor::Grey);
	if (const Ref<Collider> touch = mRewardBtnObj->GetBelow<Collider>())
		touch->SetEnabled(isOpen);
}

void FenroStoreItemScript::ShowGoods()
{
	mRewardObj->SetActive(true);
	mRewardAddObj->SetActive(mData.mAddReward > 0);
	mLabelReward->SetText(ToText(mData.mReward.iVal - mData.mAddReward));
	mLabelRewardAdd->SetText("+" + ToText(mData.mAddReward));
	if (const auto &item = ItemFactory::GetInstance().GetItem(mData.mReward.iId))
		mTextureInfoReward->SetDisplay(item->mUIArtID);
}

void FenroStoreItemScript::ShowCountdown()
{
	mTimeObj->SetActive(true);
	Countdown::Of(*this).Run(mData.iDscTime, Bind<&FenroStoreItemScript::CountDown>(this));
}

void FenroStoreItemScript::CountDown(int left)
{
	mLabelTime->SetText(timeTexts::HHMMSS(left));
	if (left == 0)
		CallEvery<&FenroStoreItemScript::AskWhetherItIsOver>(0, 1);
}

// Asks the server for the account's assets: with its answer, the store updates its rows.
void FenroStoreItemScript::AskWhetherItIsOver()
{
	TankSystem::SendQueryAssetsRequest();
}

void FenroStoreItemScript::OnBtnClick()
{
	switch (mData.type) {
	case FenroStoreTypeItem_Normal:
		return mData.mCost ? BuyEnergy() : TakeFreeEnergy();
	case FenroStoreTypeItem_LimitGift:
		return FenroRotaryScript::Open();
	case FenroStoreTypeItem_AdGift:
		AdManager::GetInstance().ShowAd();
		return;
	case FenroStoreTypeItem_TopUp:
		return IAPTools::BuyProduct(mData.mStrStoreID, GetObject().Position());
	default:
		return;
	}
}

void FenroStoreItemScript::BuyEnergy()
{
	Ledger::Begin({.price = {*mData.mCost},
		.gift = {mData.mReward},
		.once = "energy for gold",
		.from = GetObject().Position(),
		.onEnd = [data = mData, isMain = OpenMap::IsMainGame()](bool isBought) {
			if (!isBought)
				return;
			FenroStoreScript::SetGold2EnergyNum(data.mReward.iVal, isMain);
			GlobalEventManager::GetInstance().SetEvent(EVENT_UI_FENROSTORE_BUY_FINISH, data);
		}});
}

void FenroStoreItemScript::TakeFreeEnergy()
{
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		OpenFunctions::TakePresent(profile->mGuideStep | 1 << GuideFunctionOpen_FreeEnergy,
			{.gift = {mData.mReward}, .once = "free energy", .from = GetObject().Position()});
	FenroStoreScript::HideFinger();
	mData.isGet = true;
	SetDisplay(FenroStoreData(mData));
}

void FenroStoreItemScript::AddEnergy()
{
	ShopFactory::AddResource({mData.mReward}, GetObject().Position());
}
