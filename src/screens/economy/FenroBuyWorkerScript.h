#pragma once

#include "screens/economy/OfferScript.h"

// Offers a worker for some days. While one works, it tells how long.
class FenroBuyWorkerScript : public OfferScript {
public:
	static void Open();

private:
	void CheckStoreItemState();
	void ShowLeftTime(int left);

	Ref<Object> mBtnObj; // filled in by the template

	DESCRIBED(FenroBuyWorkerScript, OfferScript)
};
