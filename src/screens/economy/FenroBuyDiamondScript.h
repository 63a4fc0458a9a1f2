#pragma once

#include "screens/economy/OfferScript.h"

class UITextureInfo;

// The window that sells packs of diamonds for real money. It stays open after a purchase.
class FenroBuyDiamondScript : public OfferScript {
public:
	static void Open();

private:
	void Fill();
	bool IsSoldHere(const std::string &product) const override;
	void Thank(const QVGame::StoreItem &bought) override;

	Ref<Object> mGrid; // filled in by the template, which has the cells already

	DESCRIBED(FenroBuyDiamondScript, OfferScript)
};

// One pack of diamonds.
class FenroMarketItem2Script : public Component {
public:
	void SetDisplay(const std::string &storeID);
	const std::string &StoreID() const { return mStoreID; }

private:
	void OnBtnClick();

	// Filled in by the template.
	Ref<Object> mHotSaleObj;
	Ref<Label> mLabelSaleState;
	Ref<Object> mWorthObj;
	Ref<Label> mLabelWorth;
	Ref<ProductPrice> mLabelPrice;
	Ref<UITextureInfo> mTextureInfo;
	Ref<Label> mLabelNum;

	std::string mStoreID;

	DESCRIBED(FenroMarketItem2Script, Component)
};
