#include "screens/economy/FenroBuyDiamondScript.h"

#include "config/TextOf.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "garden/BoardCounters.h"
#include "model/ShopFactory.h"
#include "platform/IAPTools.h"
#include "screens/economy/GiftGoods.h"
#include "ui/UITextureInfo.h"

#include <algorithm>

DESCRIBE(FenroBuyDiamondScript, Open, mGrid)
DESCRIBE(FenroMarketItem2Script, mHotSaleObj, mLabelSaleState, mWorthObj, mLabelWorth, mLabelPrice, mTextureInfo,
	mLabelNum, OnBtnClick)

void FenroBuyDiamondScript::Open()
{
	if (Ref<FenroBuyDiamondScript> window = UIRootCacheManager::GetFunc<FenroBuyDiamondScript>())
		window->Fill();
}

void FenroBuyDiamondScript::Fill()
{
	auto packs = ShopFactory::GetInstance().GetAllStoreItemList();
	std::erase_if(packs, [](const auto &row) { return row->mType != DiamondPack; });
	std::size_t pack = 0;
	for (const Ref<FenroMarketItem2Script> &cell : mGrid->GetAllBelow<FenroMarketItem2Script>(true)) {
		cell->GetObject().SetActive(pack < packs.size());
		if (pack < packs.size())
			cell->SetDisplay(packs[pack++]->mID);
	}
}

bool FenroBuyDiamondScript::IsSoldHere(const std::string &product) const
{
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(product);
	return row && row->mType == DiamondPack;
}

// Counts the diamonds as earned, and makes them fly to their counter. The server has added them already.
void FenroBuyDiamondScript::Thank(const QVGame::StoreItem &bought)
{
	for (const Ref<FenroMarketItem2Script> &cell : mGrid->GetAllBelow<FenroMarketItem2Script>())
		if (cell->StoreID() == bought.mID) {
			BoardCounters::GetInstance().Add(eP_DiamondLifeEarned, bought.mValue);
			ShopFactory::NotifyUIPropChanged(eP_Diamond, bought.mValue, cell->GetObject().Position());
		}
}

void FenroMarketItem2Script::SetDisplay(const std::string &storeID)
{
	mStoreID = storeID;
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(storeID);
	if (!row)
		return;
	mTextureInfo->SetDisplay(row->mIcon);
	const bool isForNothing = IsForNothing(storeID);
	mHotSaleObj->SetActive(row->mDesLocID2 > 0 && !isForNothing);
	if (row->mDesLocID2 > 0)
		mLabelSaleState->SetText(TextOf(row->mDesLocID2));
	mWorthObj->SetActive(!row->mTipName.empty() && !isForNothing);
	mLabelWorth->SetText("+" + row->mTipName);
	mLabelNum->SetText(ToText(row->mValue));
	mLabelPrice->Show(storeID);
}

void FenroMarketItem2Script::OnBtnClick()
{
	IAPTools::BuyProduct(mStoreID, GetObject().Position());
}
