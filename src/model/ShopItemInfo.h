#pragma once

#include <string>

// One row of a list that the player sees: something in the bag, or something for sale.
struct ShopItemInfo {
	int mUUID = 0;
	int mID = 0;
	std::string mName;
	int mCount = 0;
	int mOwnCount = 0;
	std::string mTextureIcon;
	int mShopID = 0;
	std::string mDes;
	std::string mMoney;
	int mForge = 0;
	int iLevel = 0;
	int iLevelExp = 0;
	float mAmount = 0;
	int iQuilty = 0;
	int mTimeLimitDay = 0;
	int mReductionNum = 0;
	int mLeftTime = 0;
	int mShopTagType = 0;
	int mEnShopType = 0;     // GSProto::enShopItemType
	int mEnMonetaryUnit = 1; // gold
};
