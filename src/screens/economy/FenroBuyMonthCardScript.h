#pragma once

#include "engine/PerRun.h"
#include "screens/economy/OfferScript.h"

class Grid;

// The month card: for a month the player takes diamonds and something for the garden each day.
class FenroBuyMonthCardScript : public OfferScript {
public:
	static void OpenTask(const std::string &strStoreID);
	static void Open(const std::string &strStoreID);

	static bool HasCard(); // whether the player has a card that still runs
	// Whether the player has such a card and has not taken today's present yet.
	static bool isMonthCardGift();
	// Whether the window has opened by itself since the player signed in.
	inline static PerRun<bool> isShowedMonthCardGift;

protected:
	void OnCreated() override;

private:
	void Show(const QVGame::StoreItem &row) override;
	void ShowGoods();
	void Thank(const QVGame::StoreItem &bought) override;
	void TokenLeftTimeUpdate();
	void OnQingQuClick();
	void HandleAssetsEvent();

	// Filled in by the template.
	Ref<Object> mBuyObj;
	Ref<Object> mLingquObj;   // the button that takes today's present
	Ref<Object> mYiLingquObj; // shown when today's present has been taken
	Ref<Object> mIsBuyObj;    // shown while the card runs
	Ref<Label> mLabelValue;
	Ref<Grid> mAtOnce; // what the card brings at once
	Ref<Grid> mEachDay;
	Ref<Object> mCell;

	DESCRIBED(FenroBuyMonthCardScript, OfferScript)
};
