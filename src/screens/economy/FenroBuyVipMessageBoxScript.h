#pragma once

#include "screens/economy/OfferScript.h"

class Grid;

// Offers the pass of an activity, with all that it brings on the way. Its opener closes it after the purchase.
class FenroBuyVipMessageBoxScript : public OfferScript {
public:
	static void Open(int activityID);
	static void Close() { UIRootCacheManager::Close<FenroBuyVipMessageBoxScript>(); }

private:
	void ShowRewards(const std::string &steps);
	void Thank(const QVGame::StoreItem &) override {}

	// Filled in by the template.
	Ref<Object> mItem;
	Ref<Grid> mGrid;
	Ref<Object> mPanel;

	DESCRIBED(FenroBuyVipMessageBoxScript, OfferScript)
};
