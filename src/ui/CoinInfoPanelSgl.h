#pragma once

#include "ui/CoinInfoPanel.h"
#include "ui/UIWindowSgl.h"

#include <string_view>

struct ShopItemInfo;

// Tells what an item is, how many the player has, and where to get more. Whatever costs something asks here first:
//
//     if (CoinInfoPanelSgl::isEnoughItem(diamonds, price, true))
//         ...
class CoinInfoPanelSgl : public UIWindowSgl<CoinInfoPanelSgl, CoinInfoPanel> {
public:
	// Says that there is too little of it, if that is so.
	static void Open(int iItemID, bool isMoreTips = false, int curNum = 0);

	// Whatever counts the item: the profile, the board, or the bag. 0 before the login.
	static int CountOf(int iItemID);
	// False for an unknown item. When there are too few the panel may say so.
	static bool isEnoughItem(int iItemID, int iCount, bool isShowCoinInfo = false);
	// A row of the bag or of a shop.
	static bool isEnoughShopItem(const ShopItemInfo &shopItemInfo, bool isShowCoinInfo = false);
	// All items of a list of awards.
	static bool isEnoughMaterials(std::string_view strCsv);

	DESCRIBED(CoinInfoPanelSgl, WindowOpener)
};
