#pragma once

#include "engine/Component.h"

class Label;
class Sprite;
class UITextureInfo;
namespace QVGame {
struct ShopItem;
}

// The stalls of the market, in the order of the table "FenroMaket" and of FenroMarketScript::stalls.
enum FenroMarket {
	FenroMarket_Gold,
	FenroMarket_Material,
	FenroMarket_BuildMaterial,
	FenroMarket_Special,
	FenroMarket_InstanceShop,
	FenroMarket_Store,
	FenroMarket_ActivityShop,
	FenroMarket_Decoration,
	FenroMarket_Prop,
	FenroMarket_MagicStick, // no stall: the shop of magic sticks
};

// The goods in one place of a stall.
struct FenroMarketItemData {
	int iShopID = 0; // a row of the table "Shop", or for the money changer of "DiamondToGold"; 0: the place is closed
	int iUnLockLevel = 0;
	int iElementID = 0; // what the row sells, when it is not the row's own element
};

// A place in the market: a picture, a name, how many are left, and a button with the price, which carries out the
// purchase.
class FenroMarketItemScript : public Component {
public:
	void SetDisplay(FenroMarket type, const FenroMarketItemData &itemData);
	// Redraws the cell, as the number that is left may have changed.
	void UpdateDisplay() { SetDisplay(mType, mItemData); }

	int ShopID() const { return mItemData.iShopID; }
	const Ref<Object> &BuyButton() const { return mBtn2; }

private:
	enum class Look { ToBuy, Free, Gone };

	void ShowGold();
	void ShowMonthCard();
	void ShowGoods(const QVGame::ShopItem &row);
	void ShowClosed();
	void ShowButtons(const Ref<Object> &shown);
	void ShowLook(Look look);
	void ShowPrice(const QVGame::ShopItem &row);
	void TokenLeftTimeUpdate();

	void OnBuyClick();
	void OnBuyMonthCardClick();

	// Filled in by the template.
	Ref<Object> mLeftObj; // how many are left
	Ref<Label> mLabelLeft;
	Ref<UITextureInfo> mTextureIconInfo;
	Ref<Object> mLockObj;
	Ref<Label> mLabelRewardCount;
	Ref<Label> mLabelName;
	Ref<Label> mLabelCost;
	Ref<UITextureInfo> mTextureInfoCost;
	Ref<Object> mBuyBtnWidget; // the two faces of the button that buys: with a price, and free
	Ref<Object> mFreeBtnWidget;
	Ref<Object> mBtn1;      // shown when nothing is left
	Ref<Object> mBtn2;      // the button that buys
	Ref<Object> mBtn3;      // shown when the place is closed
	Ref<Object> mBtn4;      // shown when the player needs the month card first
	Ref<Object> mRewardObj; // what the money changer gives
	Ref<Label> mLabelGold;
	Ref<Sprite> mSpriteBg;
	Ref<Object> mTip;

	FenroMarket mType = FenroMarket_Gold;
	FenroMarketItemData mItemData;

	DESCRIBED(FenroMarketItemScript, Component)
};
