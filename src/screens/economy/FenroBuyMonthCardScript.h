#pragma once

#include "screens/economy/OfferScript.h"

class Grid;

// The month card: for a month the player takes diamonds and something for the garden each day.
class FenroBuyMonthCardScript : public OfferScript {
public:
	static void OpenTask(const std::string &strStoreID);
	static void Open(const std::string &strStoreID);

	static bool HasCard(); // whether the player has a card that still runs
	// The same, and today's present still waits.
	static bool isMonthCardGift();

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
	Ref<Object> mLingquObj;   // takes today's present
	Ref<Object> mYiLingquObj; // today's present has been taken
	Ref<Object> mIsBuyObj;    // the card runs
	Ref<Label> mLabelValue;
	Ref<Grid> mAtOnce; // what the card brings
	Ref<Grid> mEachDay;
	Ref<Object> mCell;

	DESCRIBED(FenroBuyMonthCardScript, OfferScript)
};
