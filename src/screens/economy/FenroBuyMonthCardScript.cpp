#include "screens/economy/FenroBuyMonthCardScript.h"

#include "config/AwardList.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "config/enGlobal.h"
#include "core/GlobalEventManager.h"
#include "core/TimeManager.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "model/OwnPlayer.h"
#include "model/ShopFactory.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/economy/GiftGoods.h"
#include "screens/economy/ShopGoods.h"
#include "screens/home/RewardCells.h"
#include "windows/enFuncName.h"

DESCRIBE(FenroBuyMonthCardScript, Open, OpenTask, mBuyObj, mLingquObj, mYiLingquObj, mIsBuyObj, mLabelValue, mAtOnce,
	mEachDay, mCell, OnQingQuClick)

namespace {
int CardPresent()
{
	return shopGoods::GlobalNumber(enGlobal::KEY_MONTH_CARD_SHOPID);
}

std::int64_t SecondsLeft()
{
	return TimeManager::GetInstance().GetLeftTimeById(TimeEventDef::Event_TokenLeftTime);
}
}

void FenroBuyMonthCardScript::OpenTask(const std::string &strStoreID)
{
	UIRootCacheManager::OpenTask(enFuncName_FenroBuyMouthCard, [=] {
		isShowedMonthCardGift = true;
		if (isMonthCardGift()) // he may have taken it meanwhile
			Open(strStoreID);
	});
}

void FenroBuyMonthCardScript::Open(const std::string &strStoreID)
{
	if (const Ref<FenroBuyMonthCardScript> window = OpenOffer<FenroBuyMonthCardScript>(strStoreID))
		window->ShowGoods();
}

void FenroBuyMonthCardScript::ShowGoods()
{
	using namespace GSProto;
	const auto &card = ShopFactory::GetInstance().GetStoreItem(mStoreID);
	const auto &present = ShopFactory::GetInstance().GetShopItem(CardPresent());
	if (!card || !present)
		return;
	const int diamonds = shopGoods::GlobalNumber(enGlobal::KEY_MONTH_EVERYDAY_DIMAOND);
	rewardCells::Show(*mAtOnce, mCell, WriteAwardList({{enAwardType_Prop, enPropId_Diamond, card->mValue}}));
	rewardCells::Show(*mEachDay, mCell,
		WriteAwardList({{enAwardType_Prop, enPropId_Diamond, diamonds},
			{enAwardType_Element, present->mItemID, present->mCount}}));
}

bool FenroBuyMonthCardScript::HasCard()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	return profile && profile->mTokenChestEnable && SecondsLeft() > 0;
}

bool FenroBuyMonthCardScript::isMonthCardGift()
{
	return HasCard() && FenroMarketScript::LeftCountShopItem(CardPresent()) > 0;
}

void FenroBuyMonthCardScript::OnCreated()
{
	OfferScript::OnCreated();
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_GLOBAL_REFRESH_PROPRERTY, Bind<&FenroBuyMonthCardScript::HandleAssetsEvent>(this));
}

void FenroBuyMonthCardScript::Show(const QVGame::StoreItem &row)
{
	const bool isRunning = HasCard(), isWaiting = isMonthCardGift();
	mLabelValue->GetObject().Parent()->SetActive(!IsForNothing(row.mID));
	mLabelValue->SetText(WorthText(row.mPercentage));
	mBuyObj->SetActive(!isRunning);
	mIsBuyObj->SetActive(isRunning);
	mLingquObj->SetActive(isWaiting);
	mYiLingquObj->SetActive(isRunning && !isWaiting);
	mLabelDes2->GetObject().SetActive(!isRunning || isWaiting); // the text is about today's present
	mTimeObj->SetActive(isRunning);
	CancelCalls<&FenroBuyMonthCardScript::TokenLeftTimeUpdate>();
	if (isRunning)
		CallEvery<&FenroBuyMonthCardScript::TokenLeftTimeUpdate>(0, 1);
}

void FenroBuyMonthCardScript::TokenLeftTimeUpdate()
{
	if (!HasCard())
		return Offer(mStoreID);
	mLabelTime->SetText(timeTexts::CardLeft(int(SecondsLeft())));
}

// Only shows the diamonds, which the server has added already.
void FenroBuyMonthCardScript::Thank(const QVGame::StoreItem &bought)
{
	ShopFactory::NotifyUIPropChanged(eP_Diamond, bought.mValue, mFrom->Position());
}

void FenroBuyMonthCardScript::OnQingQuClick()
{
	shopGoods::Buy({.shopId = CardPresent(), .from = mEachDay->GetObject().Position()});
}

// Called when the account has changed: the card may have been bought, or today's present taken.
void FenroBuyMonthCardScript::HandleAssetsEvent()
{
	Offer(mStoreID);
}
