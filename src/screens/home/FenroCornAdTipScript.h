#pragma once

#include "windows/FenroUI.h"

// The window that offers an element for a video, on the island.
class FenroCornAdTipScript : public FenroUI {
public:
	static void Open() { UIRootCacheManager::GetFunc<FenroCornAdTipScript>(); }

	// Does nothing while the reward is on its way.
	void CloseUI() override;

protected:
	void OnCreated() override;

private:
	void OnAdvertisingClick();
	void HandleWatchedEvent();
	void HandleClosedEvent();

	bool isWatched = false;

	DESCRIBED(FenroCornAdTipScript, FenroUI)
};
