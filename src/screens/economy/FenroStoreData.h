#pragma once

#include "records/gs_shared.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// What the store offers: energy as a gift, from the wheel, for gold and for a video. Here are only the rules:
// FenroStoreScript shows the rows, and FenroStoreItemScript carries out what their buttons do.

enum FenroStoreTypeItem {
	FenroStoreTypeItem_UnLock,    // opens at a certain level
	FenroStoreTypeItem_UnOpen,    // comes in a later version
	FenroStoreTypeItem_Normal,    // free, or for gold
	FenroStoreTypeItem_LimitGift, // the wheel
	FenroStoreTypeItem_AdGift,    // for watching a video
	FenroStoreTypeItem_TopUp,     // diamonds for real money
};

struct FenroStoreData {
	FenroStoreTypeItem type = FenroStoreTypeItem_Normal;
	std::string mTextureIcon = {};
	std::string mLabelName = {};
	std::optional<GSProto::AwardUnit> mCost = {};
	bool isGet = false; // whether it is taken already, or not available now
	int iUnLockLevel = 0;
	int iDscTime = 0; // seconds until it is available again
	GSProto::AwardUnit mReward = {};
	int mAddReward = 0;           // the part of the reward that is a bonus, and shown apart
	std::string mStrStoreID = {}; // the product, for what costs real money
	bool isNeedGift = false;      // a player who takes this may want the gift pack with more of it
	std::string mSaleState = {};
	std::string mWorth = {};
};

struct StoreVisitor {
	int map = 0; // eMapMode
	int level = 1;
	int gold = 0;
	int goldForOne = 5;         // the price of a point of energy; it rises with what was bought today
	bool hasFreeEnergy = false; // whether the player has taken the free energy, which is there only once
	int wheelSeconds = 0;       // seconds until the wheel can be turned again
	bool hasFilm = false;
};
std::vector<FenroStoreData> EnergyRows(const StoreVisitor &visitor);

// How much energy the player has bought for gold today, and what it costs now. The note holds the time of the last
// purchase, in milliseconds, and the count.
namespace goldToEnergy {
int CountOfToday(std::string_view note, std::int64_t now);
int GoldForOne(int countOfToday);
std::string Note(int countOfToday, std::int64_t now);
}
