#pragma once

#include "screens/economy/CoinInfoPanel.h"
#include "windows/UIWindowSgl.h"

// Tells what an item is, how many the player has, and where to get more.
class CoinInfoPanelSgl : public UIWindowSgl<CoinInfoPanelSgl, CoinInfoPanel> {
public:
	// Says that there is too little of it, if that is so.
	static void Open(int iItemID, bool isMoreTips = false, int curNum = 0);

	DESCRIBED(CoinInfoPanelSgl, WindowOpener)
};
