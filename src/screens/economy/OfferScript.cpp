#include "screens/economy/OfferScript.h"

#include "config/CommonTexts.h"
#include "config/TextOf.h"
#include "config/TimeTexts.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "platform/IAPTools.h"
#include "screens/economy/GiftGoods.h"
#include "ui/Countdown.h"
#include "windows/SampleTipsSgl.h"

DESCRIBE(OfferScript, mLabelPrice, mLabelName, mLabelDes, mLabelDes2, mGoods, mTimeObj, mLabelTime, mOnceObj, mFrom,
	OnBuyClick)

namespace {
constexpr int NotForSale = 63603;

void Write(const Ref<Label> &label, int text)
{
	if (label)
		label->SetText(text > 0 ? TextOf(text) : "");
}
}

void OfferScript::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_BUY_PRODUCT_FINISH, Bind<&OfferScript::HandleBuyProductFinishEvent>(this));
}

bool OfferScript::IsForSale(const std::string &strStoreID)
{
	if (ShopFactory::GetInstance().GetStoreItem(ShopFactory::productIDToStore(strStoreID)))
		return true;
	SampleTipsSgl::Open(TextOf(NotForSale), TipsType::Warn);
	return false;
}

void OfferScript::Offer(const std::string &strStoreID, int iCountdown)
{
	mStoreID = ShopFactory::productIDToStore(strStoreID);
	const RecordRef<QVGame::StoreItem> row = ShopFactory::GetInstance().GetStoreItem(mStoreID);
	if (!row)
		return;
	if (mLabelPrice)
		mLabelPrice->Show(row->mID);
	Write(mLabelName, row->mNameLocID);
	Write(mLabelDes, row->mDesLocID);
	Write(mLabelDes2, row->mDesLocID2);
	if (mGoods)
		mGoods->Show(*row);
	if (mOnceObj)
		mOnceObj->SetActive(row->mIsOnce == 1 && iCountdown <= 0);
	if (mTimeObj)
		mTimeObj->SetActive(iCountdown > 0);
	if (mLabelTime)
		Countdown::Of(*mLabelTime).Run(iCountdown, Bind<&OfferScript::ShowTime>(this));
	Show(*row);
}

void OfferScript::ShowTime(int left)
{
	if (left > 0)
		mLabelTime->SetText(timeTexts::HHMMSS(left));
}

void OfferScript::OnBuyClick()
{
	IAPTools::BuyProduct(mStoreID, mFrom ? mFrom->Position() : GetObject().Position());
}

bool OfferScript::IsSoldHere(const std::string &product) const
{
	return ShopFactory::productIDToShort(product) == ShopFactory::productIDToShort(mStoreID);
}

void OfferScript::HandleBuyProductFinishEvent(const EventArgs_Buy_Product_Finish &bought)
{
	const RecordRef<QVGame::StoreItem> row =
		bought.bIsOk ? ShopFactory::GetInstance().GetStoreItem(bought.mProductID) : RecordRef<QVGame::StoreItem>();
	if (!row || !IsSoldHere(row->mID))
		return;
	SampleTipsSgl::OpenGoodNews(TextOf(CommonText::Thanks));
	Thank(*row);
}
