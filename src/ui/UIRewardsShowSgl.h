#pragma once

#include "ui/UIRewardsShowScript.h"
#include "windows/UIWindowSgl.h"

// Shows what the player has won or bought. Rewards that come while the window is open are added to it.
class UIRewardsShowSgl : public UIWindowSgl<UIRewardsShowSgl, UIRewardsShowScript> {
public:
	// The handler is called when the player has closed the window. Without rewards nothing opens. Without a title the
	// window says that these are rewards. `next` is shown when the first list has been closed.
	static void Open(const std::vector<ShopItemInfo> &rewards, Handler<> operaEvent = {}, const std::string &title = {},
		const std::vector<ShopItemInfo> &next = {});

	DESCRIBED(UIRewardsShowSgl, WindowOpener)
};
