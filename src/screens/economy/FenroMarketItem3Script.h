#pragma once

#include "engine/Component.h"

#include <string>

class GiftGoods;
class Label;
class ProductPrice;
class UITextureInfo;

// A pack for real money in the market: what is in it, how long it is on sale, and the button with its price.
class FenroMarketItem3Script : public Component {
public:
	void SetDisplay(const std::string &strStoreID);

private:
	void ShowTime(int left);
	void OnBtnClick();

	// Filled in by the template.
	Ref<UITextureInfo> mTextureGiftBg;
	Ref<Label> mLabelGiftName;
	Ref<Label> mLabelDes;
	Ref<Label> mLabelDes2;
	Ref<ProductPrice> mLabelPrice;
	Ref<Label> mLabelCountDown;
	Ref<Object> mOnceObj; // shown when the pack can be bought only once, unless mTimeObj is shown
	Ref<Object> mTimeObj; // shown when the pack is on sale for a limited time
	Ref<GiftGoods> mGoods;

	std::string mStoreID;

	DESCRIBED(FenroMarketItem3Script, Component)
};
