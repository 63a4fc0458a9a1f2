#include "screens/economy/FenroMarketItemScript.h"

#include "config/AwardList.h"
#include "config/CommonTexts.h"
#include "config/GameItem.h"
#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "core/TimeManager.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "garden/ElementFactory.h"
#include "model/ElementNames.h"
#include "model/ShopFactory.h"
#include "records/gs_economy.h"
#include "screens/economy/FenroBuyMonthCardScript.h"
#include "screens/economy/ShopGoods.h"
#include "tutorial/GuideManager.h"
#include "ui/LocLabelScript.h"
#include "ui/PriceFigure.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroMarketItemScript, mLeftObj, mLabelLeft, mTextureIconInfo, mLockObj, mLabelRewardCount, mLabelName,
	mLabelCost, mTextureInfoCost, mBuyBtnWidget, mFreeBtnWidget, mBtn1, mBtn2, mBtn3, mBtn4, mRewardObj, mLabelGold,
	mSpriteBg, mTip, OnBuyClick, OnBuyMonthCardClick)

namespace {
// Numbers of texts.
constexpr int LeftText = 399, SoldOut = 63202, OpensAtLevel = 404;

bool IsMonthCard(int shopId)
{
	return shopId == shopGoods::GlobalNumber(enGlobal::KEY_MONTH_CARD_SHOPID);
}
}

void FenroMarketItemScript::SetDisplay(FenroMarket type, const FenroMarketItemData &itemData)
{
	mType = type;
	mItemData = itemData;
	const auto &row = ShopFactory::GetInstance().GetShopItem(itemData.iShopID);
	mLeftObj->SetActive(type != FenroMarket_Gold);
	mLockObj->SetActive(false);
	mTip->SetActive(false);
	mLabelLeft->GetObject().SetActive(true);
	mTextureIconInfo->GetObject().SetActive(true);
	mLabelName->GetObject().SetActive(type != FenroMarket_Gold);
	mLabelRewardCount->GetObject().SetActive(false);
	mRewardObj->SetActive(type == FenroMarket_Gold);
	if (type == FenroMarket_Gold)
		ShowGold();
	else if (IsMonthCard(itemData.iShopID))
		ShowMonthCard();
	else if (row)
		ShowGoods(*row);
	else
		ShowClosed();
}

void FenroMarketItemScript::ShowGold()
{
	ShowLook(Look::ToBuy);
	ShowButtons(mBtn2);
	const auto &row = ShopFactory::GetInstance().GetDiamondToGoldItem(mItemData.iShopID);
	if (!row)
		return;
	mTextureIconInfo->SetDisplay(row->mGoldIcon);
	PriceFigure::Of(*mLabelCost).Show({Diamonds(row->mDiamond)});
	mTextureInfoCost->SetDisplay("icon5");
	mLabelGold->SetText(ToText(row->mGold));
}

void FenroMarketItemScript::ShowMonthCard()
{
	mTextureIconInfo->SetDisplay("item_yueka");
	const std::string card = PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_MONTH_CARD_GIFTID);
	if (const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(card))
		mLabelName->SetText(TextOf(row->mNameLocID));
	CancelCalls<&FenroMarketItemScript::TokenLeftTimeUpdate>();
	if (!FenroBuyMonthCardScript::HasCard()) {
		mLabelLeft->GetObject().SetActive(false);
		ShowLook(Look::ToBuy);
		return ShowButtons(mBtn4);
	}
	const auto &row = ShopFactory::GetInstance().GetShopItem(mItemData.iShopID);
	const bool isDue = row && shopGoods::LeftOf(*row) > 0;
	mBtn1->Get<LocLabelScript>()->Say(CommonText::Taken);
	ShowLook(isDue ? Look::Free : Look::Gone);
	ShowButtons(isDue ? mBtn2 : mBtn1);
	CallEvery<&FenroMarketItemScript::TokenLeftTimeUpdate>(0, 1);
}

void FenroMarketItemScript::TokenLeftTimeUpdate()
{
	const int left = TimeManager::GetInstance().GetLeftTimeById(TimeEventDef::Event_TokenLeftTime);
	if (left > 0)
		return mLabelLeft->SetText(timeTexts::CardLeft(left));
	CancelAllCalls();
	UpdateDisplay();
}

void FenroMarketItemScript::ShowGoods(const QVGame::ShopItem &row)
{
	const int left = shopGoods::LeftOf(row);
	mLabelLeft->SetText(Format(TextOf(LeftText), std::max(0, left)));
	if (const auto &item = ItemFactory::GetInstance().GetItem(row.mItemID);
		row.mItemType == GSProto::enShopItemType_Item && item) {
		mTextureIconInfo->SetDisplay(item->mUIArtID);
		mLabelName->SetText(TextOf(item->mNameLocID));
	} else if (row.mItemType == GSProto::enShopItemType_Element) {
		const int element = mItemData.iElementID > 0 ? mItemData.iElementID : row.mItemID;
		mTextureIconInfo->SetDisplay(element);
		mLabelName->SetText(TextOf(ElementNameLocID(ElementFactory::GetInstance().KindItem(element).mBlockName)));
	}
	mLabelRewardCount->GetObject().SetActive(true);
	mLabelRewardCount->SetText("x" + ToText(row.mCount));
	ShowPrice(row);
	const bool isFree = CostsNothing(row.mClientCost);
	mBtn1->Get<LocLabelScript>()->Say(isFree ? CommonText::Taken : SoldOut);
	ShowLook(left < 1 ? Look::Gone : isFree ? Look::Free : Look::ToBuy);
	ShowButtons(left < 1 ? mBtn1 : mBtn2);
}

void FenroMarketItemScript::ShowPrice(const QVGame::ShopItem &row)
{
	const std::vector<GameItem> cost = ItemFactory::GetInstance().CSVStringToItemList(row.mClientCost);
	if (cost.empty() || cost[0].Count < 1)
		return;
	PriceFigure::Of(*mLabelCost).Show(shopGoods::PriceOf(row.mID));
	if (cost[0].itemData)
		mTextureInfoCost->SetDisplay(cost[0].itemData->mSmallArtID);
}

void FenroMarketItemScript::ShowClosed()
{
	mLabelName->SetText(Format(TextOf(OpensAtLevel), mItemData.iUnLockLevel));
	mLockObj->SetActive(true);
	mTextureIconInfo->GetObject().SetActive(false);
	mLabelLeft->GetObject().SetActive(false);
	ShowLook(Look::Gone);
	ShowButtons(mBtn3);
}

void FenroMarketItemScript::ShowButtons(const Ref<Object> &shown)
{
	for (const Ref<Object> &button : {mBtn1, mBtn2, mBtn3, mBtn4})
		button->SetActive(button == shown);
}

// The golden look is for goods that are free to take, the flat sand-coloured one for places with nothing to offer.
void FenroMarketItemScript::ShowLook(Look look)
{
	mBuyBtnWidget->SetActive(look != Look::Free);
	mFreeBtnWidget->SetActive(look == Look::Free);
	mTip->SetActive(look == Look::Free);
	mSpriteBg->SetSprite(look == Look::Free ? "card_gift" : look == Look::Gone ? "card_still" : "panel");
}

void FenroMarketItemScript::OnBuyClick()
{
	if (mType == FenroMarket_Gold)
		shopGoods::BuyGold(mItemData.iShopID, GetObject().Position());
	else
		shopGoods::Buy({.shopId = mItemData.iShopID,
			.from = GetObject().Position(),
			.element = mItemData.iElementID,
			.isForBoard = GuideManager::GetInstance().LeadsToFreeChest()});
}

void FenroMarketItemScript::OnBuyMonthCardClick()
{
	FenroBuyMonthCardScript::Open(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_MONTH_CARD_GIFTID));
}
