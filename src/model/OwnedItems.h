#pragma once

#include <string>
#include <string_view>

struct ShopItemInfo;

// How many of an item the player has. Whatever costs something asks here first:
//
//     if (OwnedItems::isEnoughItem(diamonds, price, true))
//         ...
struct OwnedItems {
	// Whatever counts the item: the profile, the board, or the bag. 0 before the login.
	static int CountOf(int iItemID);
	// False for an unknown item. With isShowCoinInfo, a window tells the player when there are too few.
	static bool isEnoughItem(int iItemID, int iCount, bool isShowCoinInfo = false);
	// A row of the bag or of a shop.
	static bool isEnoughShopItem(const ShopItemInfo &shopItemInfo, bool isShowCoinInfo = false);
	// "You don't have enough gold.", by the number of the item's name.
	static std::string TooLittleOf(int nameText);
	// All items of a list of awards.
	static bool isEnoughMaterials(std::string_view strCsv);
};
