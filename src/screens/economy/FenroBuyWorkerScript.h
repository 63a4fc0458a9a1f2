#pragma once

#include "screens/economy/OfferScript.h"

// The window that offers a worker for some days. While the player has one, the window tells how long the worker stays.
class FenroBuyWorkerScript : public OfferScript {
public:
	static void Open();

private:
	void CheckStoreItemState();
	void ShowLeftTime(int left);

	Ref<Object> mBtnObj; // filled in by the template

	DESCRIBED(FenroBuyWorkerScript, OfferScript)
};
