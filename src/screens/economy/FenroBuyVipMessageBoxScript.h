#pragma once

#include "screens/economy/OfferScript.h"

class Grid;

// The window that offers the pass of an activity, with all rewards that the pass adds. FenroActivityScript closes it
// after the purchase.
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
