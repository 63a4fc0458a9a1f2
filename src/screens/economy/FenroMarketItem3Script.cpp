#include "screens/economy/FenroMarketItem3Script.h"

#include "config/LocManager.h"
#include "core/GameTool.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "model/ShopFactory.h"
#include "platform/IAPTools.h"
#include "screens/economy/GiftGoods.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroMarketItem3Script, mTextureGiftBg, mLabelGiftName, mLabelDes, mLabelDes2, mLabelPrice, mLabelCountDown,
	mOnceObj, mTimeObj, mGoods, OnBtnClick)

void FenroMarketItem3Script::SetDisplay(const std::string &strStoreID)
{
	mStoreID = strStoreID;
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(strStoreID);
	if (!row)
		return;
	const LocManager &texts = LocManager::GetInstance();
	mTextureGiftBg->SetDisplay(row->mGiftDisplay);
	mLabelGiftName->SetText(texts.GetText(row->mNameLocID));
	mLabelDes->SetText(texts.GetText(row->mDesLocID));
	mLabelDes2->SetText(texts.GetText(row->mDesLocID2));
	mLabelPrice->Show(strStoreID);
	mGoods->Show(*row);

	mCountTime = ShopFactory::GiftLeftTime(strStoreID);
	mTimeObj->SetActive(mCountTime > 0);
	mOnceObj->SetActive(mCountTime <= 0 && row->mIsOnce == 1);
	CancelAllCalls();
	if (mCountTime > 0)
		CallEvery<&FenroMarketItem3Script::UpdateTime>(0, 1);
}

void FenroMarketItem3Script::UpdateTime()
{
	if (mCountTime <= 0)
		return CancelAllCalls();
	mLabelCountDown->SetText(GameTool::GetFreeChestDscTimeBySecond(mCountTime--));
}

void FenroMarketItem3Script::OnBtnClick()
{
	IAPTools::BuyProduct(mStoreID);
}
