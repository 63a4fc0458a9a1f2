#pragma once

#include "screens/economy/CoinInfoPanel.h"
#include "windows/UIWindowSgl.h"

// Opens the window that tells what an item is, how many the player has, and where to get more.
class CoinInfoPanelSgl : public UIWindowSgl<CoinInfoPanelSgl, CoinInfoPanel> {
public:
	// With `isMoreTips` the window says that the player has too little of the item.
	static void Open(int iItemID, bool isMoreTips = false, int curNum = 0);

	DESCRIBED(CoinInfoPanelSgl, WindowOpener)
};
