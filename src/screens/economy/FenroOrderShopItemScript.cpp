#include "screens/economy/FenroOrderShopItemScript.h"

#include "elements/CustomerOrders.h"
#include "engine/Object.h"
#include "engine/Text.h"
#include "engine/ui/Sprite.h"
#include "screens/economy/OrderMark.h"
#include "ui/UITextureInfo.h"

DESCRIBE(FenroOrderShopItemScript, mTextureInfo, mSpriteState, mLockObj, mSelectState)

void FenroOrderShopItemScript::SetDisplay(int iElementShopID)
{
	mElementShopID = iElementShopID;
	const auto state = CustomerOrders::ShopOrderState(iElementShopID);
	mLockObj->SetActive(!state || state->mCurrentElement == -1);
	mTextureInfo->SetDisplay("lock_shop" + ToText(iElementShopID));
	mTextureInfo->SetSizeByRatio(100, 100);
	ShowOrderMark(*mSpriteState, state ? state->mType : CustomerOrders::FenroOrderState_NoWork);
}

void FenroOrderShopItemScript::SetSelectState(bool isSelected)
{
	mSelectState->SetActive(isSelected);
}
