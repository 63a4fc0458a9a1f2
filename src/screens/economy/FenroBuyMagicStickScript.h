#pragma once

#include "windows/FenroUI.h"

class Label;
class Sprite;
class UITextureInfo;

// The window that sells magic sticks for diamonds.
class FenroBuyMagicStickScript : public FenroUI {
public:
	static void Open();
	static void Close() { UIRootCacheManager::Close<FenroBuyMagicStickScript>(); }

private:
	void SetDisplay();

	// Filled in by the template, which has the cells already.
	Ref<Object> mGrid;
	Ref<Label> mLabelTitle;

	DESCRIBED(FenroBuyMagicStickScript, FenroUI)
};

// One of the goods. Its button carries out the purchase.
class FenroMarketItem4Script : public Component {
public:
	void SetDisplay(int iShopID);

private:
	void OnBtnClick();

	// Filled in by the template.
	Ref<Object> mHotSaleObj;
	Ref<Label> mLabelSaleState;
	Ref<Label> mLabelNeedDiamond;
	Ref<Label> mLabelNum;
	Ref<Label> mLabelSticks; // how many sticks the goods give in all
	Ref<UITextureInfo> mTextureInfo;

	int mShopID = 0;

	DESCRIBED(FenroMarketItem4Script, Component)
};
