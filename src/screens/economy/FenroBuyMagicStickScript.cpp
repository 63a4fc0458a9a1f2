#include "screens/economy/FenroBuyMagicStickScript.h"

#include "config/AwardList.h"
#include "config/Currencies.h"
#include "config/TextOf.h"
#include "core/NumberLists.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "model/Ledger.h"
#include "model/ShopFactory.h"
#include "screens/economy/FenroMarketItemScript.h"
#include "screens/economy/ShopGoods.h"
#include "ui/PriceFigure.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroBuyMagicStickScript, Open, mGrid, mLabelTitle)
DESCRIBE(FenroMarketItem4Script, mHotSaleObj, mLabelSaleState, mLabelNeedDiamond, mLabelNum, mLabelSticks, mTextureInfo,
	OnBtnClick)

void FenroBuyMagicStickScript::Open()
{
	if (Ref<FenroBuyMagicStickScript> window = UIRootCacheManager::GetFunc<FenroBuyMagicStickScript>())
		window->SetDisplay();
}

void FenroBuyMagicStickScript::SetDisplay()
{
	const ShopFactory &shop = ShopFactory::GetInstance();
	const auto &row = shop.GetFenroMaketItemByType(FenroMarket_MagicStick);
	if (row && mLabelTitle)
		mLabelTitle->SetText(TextOf(row->mNameLoc));
	int slot = 0;
	for (const Ref<FenroMarketItem4Script> &cell : mGrid->GetAllBelow<FenroMarketItem4Script>()) {
		const auto ids =
			row ? Global::SplitToIntArray(ShopFactory::GetFenroMaketCell(*row, ++slot), '#') : std::vector<int>();
		const bool isSold = !ids.empty() && shop.GetShopItem(ids[0]);
		cell->GetObject().SetActive(isSold);
		if (isSold)
			cell->SetDisplay(ids[0]);
	}
}

namespace {
int SticksIn(int element)
{
	int sticks = 0;
	for (const Award &gain : ReadAwardList(ElementFactory::GetInstance().KindItem(element).mClickEffect))
		if (gain.type == GSProto::enAwardType_Prop && gain.id == eP_MagicStick)
			sticks += gain.value;
	return sticks;
}
}

void FenroMarketItem4Script::SetDisplay(int iShopID)
{
	mShopID = iShopID;
	const QVGame::ShopItem &row = *ShopFactory::GetInstance().GetShopItem(iShopID);
	mTextureInfo->SetDisplay(row.mItemID);
	mLabelNum->SetText("x" + ToText(row.mCount));
	mLabelSticks->SetText(ToText(SticksIn(row.mItemID) * row.mCount));
	PriceFigure::Of(*mLabelNeedDiamond).Show(shopGoods::PriceOf(iShopID));
	mHotSaleObj->SetActive(row.mTipName > 0);
	if (row.mTipName > 0)
		mLabelSaleState->SetText(TextOf(row.mTipName));
}

void FenroMarketItem4Script::OnBtnClick()
{
	const QVGame::ShopItem &row = *ShopFactory::GetInstance().GetShopItem(mShopID);
	Ledger::Begin({.price = shopGoods::PriceOf(mShopID),
		.gift = {{.iType = GSProto::enAwardType_Element, .iId = row.mItemID, .iVal = row.mCount}},
		.once = "shop " + ToText(mShopID),
		.from = GetObject().Position()});
}
