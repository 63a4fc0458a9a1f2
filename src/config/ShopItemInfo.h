#pragma once

#include <cstdint>
#include <string>

// What something for sale is paid with.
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

// One row of a list that the player sees: something in the bag, or something for sale.
struct ShopItemInfo {
	int mUUID = 0; // tells rows with the same item apart
	int mID = 0;
	int mEnShopType = 0; // GSProto::enShopItemType
	std::string mName;
	std::string mDes;
	std::string mTextureIcon;
	int iQuilty = 0;
	int mOwnCount = 0;
	int mLeftTime = 0;         // seconds until it expires, from when the server told of it
	std::int64_t mEndTime = 0; // the moment when it expires, by the server's clock

	// Equipment.
	int iLevel = 0;
	int iLevelExp = 0;
	int mForge = 0; // experience that it gives when it is forged

	// For sale.
	int mShopID = 0;
	int mCount = 0; // pieces for one price
	std::string mMoney;
	enMonetaryUnitType mEnMonetaryUnit = enMonetaryUnitType_Gold;
	float mAmount = 0;     // of real money
	int mTimeLimitDay = 0; // seconds
	int mReductionNum = 0; // tenths of the full price
	enShopTagType mShopTagType = enShopTagType_Default;
};
