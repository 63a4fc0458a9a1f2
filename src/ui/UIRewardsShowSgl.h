#pragma once

#include "ui/UIRewardsShowScript.h"
#include "windows/UIWindowSgl.h"

// Shows what the player has won or bought. What comes while the window is open joins the rest.
class UIRewardsShowSgl : public UIWindowSgl<UIRewardsShowSgl, UIRewardsShowScript> {
public:
	// The handler is called when the player has closed the window. Without rewards nothing opens. Without a title it
	// says that these are rewards. A second list shows when the first one has been closed.
	static void Open(const std::vector<ShopItemInfo> &rewards, Handler<> operaEvent = {}, const std::string &title = {},
		const std::vector<ShopItemInfo> &next = {});

	DESCRIBED(UIRewardsShowSgl, WindowOpener)
};
