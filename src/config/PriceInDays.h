#pragma once

#include "config/AwardList.h"
#include "records/gs_economy.h"
#include "records/qv_shop.h"

#include <algorithm>
#include <cmath>

// On this machine, packs that cost real money elsewhere are paid for with days on which the player was here. He has as
// many as the login reward counts, less those that he has spent (iCostMoneyCount). The game and its server use this.

// One day for each dollar, rounded up, if the pack gives diamonds; all else is free.
inline int PriceInDays(const QVGame::StoreItem &row)
{
	const bool isCard = row.mType == GSProto::enStoreType_LimitCount; // of the month, or a festival's pass
	const bool givesDiamonds = row.mType == GSProto::enStoreType_Diamond || (isCard && row.mValue > 0) ||
							   std::ranges::any_of(ReadAwardList(row.mReward), IsDiamonds);
	return givesDiamonds ? int(std::ceil(row.mPrice)) : 0;
}
