#include "screens/economy/FenroMarketItem3Script.h"

#include "config/LocManager.h"
#include "config/TimeTexts.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "model/ShopFactory.h"
#include "platform/IAPTools.h"
#include "screens/economy/GiftGoods.h"
#include "ui/Countdown.h"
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

	const int left = ShopFactory::GiftLeftTime(strStoreID);
	mTimeObj->SetActive(left > 0);
	mOnceObj->SetActive(left <= 0 && row->mIsOnce == 1);
	Countdown::Of(*mLabelCountDown).Run(left, Bind<&FenroMarketItem3Script::ShowTime>(this));
}

void FenroMarketItem3Script::ShowTime(int left)
{
	if (left > 0)
		mLabelCountDown->SetText(timeTexts::HHMMSS(left));
}

void FenroMarketItem3Script::OnBtnClick()
{
	IAPTools::BuyProduct(mStoreID, mGoods->GetObject().Position());
}
