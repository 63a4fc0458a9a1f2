#pragma once

#include <string>
#include <string_view>

struct ShopItemInfo;

// How many of an item the player has. Whatever costs something asks here first:
//
//     if (OwnedItems::isEnoughItem(diamonds, price, true))
//         ...
struct OwnedItems {
	// Returns the count from wherever the item is counted: the profile, the board, or the bag. 0 before the login.
	static int CountOf(int iItemID);
	// Returns false for an unknown item. With isShowCoinInfo, a window tells the player when he has too few.
	static bool isEnoughItem(int iItemID, int iCount, bool isShowCoinInfo = false);
	// Does the same for the item and count of a row of the bag or of a shop.
	static bool isEnoughShopItem(const ShopItemInfo &shopItemInfo, bool isShowCoinInfo = false);
	// Returns "You don't have enough gold.", for the number of the text with the item's name.
	static std::string TooLittleOf(int nameText);
	// Returns whether the player has enough of everything in a list of awards.
	static bool isEnoughMaterials(std::string_view strCsv);
};
