#pragma once

#include <cstdint>
#include <string>

// The currency in which something is sold.
enum enMonetaryUnitType {
	enMonetaryUnitType_Gold = 1,
	enMonetaryUnitType_GEM,
	enMonetaryUnitType_CocoaBeans,
	enMonetaryUnitType_ArenaMoney,
	enMonetaryUnitType_MazeMoney,
	enMonetaryUnitType_UnionMoney,
	enMonetaryUnitType_ExoticMoney,
};

enum enShopTagType {
	enShopTagType_Default,
	enShopTagType_New,
	enShopTagType_TimeLimit,
	enShopTagType_Reduction,
};

// One row of a list for the player: an item of the bag, or an offer of the shop.
struct ShopItemInfo {
	int mUUID = 0; // tells apart rows with the same item
	int mID = 0;
	int mEnShopType = 0; // GSProto::enShopItemType
	std::string mName;
	std::string mDes;
	std::string mTextureIcon;
	int iQuilty = 0;
	int mOwnCount = 0;
	int mLeftTime = 0;         // seconds until the item expires, counted from the server's answer
	std::int64_t mEndTime = 0; // the moment when it expires, by the server's clock

	// For equipment.
	int iLevel = 0;
	int iLevelExp = 0;
	int mForge = 0; // the experience that it gives when it is used up for forging

	// For offers.
	int mShopID = 0;
	int mCount = 0; // how many pieces one price buys
	std::string mMoney;
	enMonetaryUnitType mEnMonetaryUnit = enMonetaryUnitType_Gold;
	float mAmount = 0;     // the price in real money
	int mTimeLimitDay = 0; // seconds
	int mReductionNum = 0; // the reduced price in tenths of the full price
	enShopTagType mShopTagType = enShopTagType_Default;
};
