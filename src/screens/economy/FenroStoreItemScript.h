#pragma once

#include "engine/Component.h"
#include "screens/economy/FenroStoreData.h"

class Label;
class ProductPrice;
class Sprite;
class UITextureInfo;

// A row of the store: an offer, what it costs, and the button that takes it.
class FenroStoreItemScript : public Component {
public:
	void SetDisplay(const FenroStoreData &data);
	const FenroStoreData &Data() const { return mData; }
	const Ref<Object> &RewardButton() const { return mRewardBtnObj; }
	// Gives the player the energy for a video that he has watched.
	void AddEnergy();

private:
	void ShowButton(const Ref<Object> &button);
	void ShowTake(bool isOpen, int text);
	void ShowGoods();
	void ShowCountdown();
	void CountDown(int left);
	void AskWhetherItIsOver();
	void BuyEnergy();
	void TakeFreeEnergy();
	void OnBtnClick();

	// Filled in by the template.
	Ref<UITextureInfo> mTextureInfoIcon;
	Ref<Label> mLabelName;
	Ref<UITextureInfo> mTextureInfoCostIcon;
	Ref<Label> mLabelCost;
	Ref<Object> mAdBtnObj; // the three faces of the button: a video, a price, a word
	Ref<Object> mCostBtnObj;
	Ref<Object> mRewardBtnObj;
	Ref<Label> mLabelTake;
	Ref<Sprite> mSpriteTake;
	Ref<Object> mRewardObj;
	Ref<UITextureInfo> mTextureInfoReward;
	Ref<Label> mLabelReward;
	Ref<Object> mRewardAddObj;
	Ref<Label> mLabelRewardAdd;
	Ref<Object> mTimeObj;
	Ref<Label> mLabelTime;
	Ref<Object> mLockObj;
	Ref<Object> mLightObj; // a light around the button of something free
	Ref<Object> mSaleStateObj;
	Ref<Label> mLabelSaleState;
	Ref<Object> mWorthObj;
	Ref<Label> mLabelWorth;
	Ref<Object> mRedObj;
	Ref<ProductPrice> mPrice;

	FenroStoreData mData;

	DESCRIBED(FenroStoreItemScript, Component)
};
