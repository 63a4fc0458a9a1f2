#pragma once

#include "config/AwardList.h"
#include "records/gs_economy.h"
#include "records/qv_shop.h"

#include <algorithm>
#include <cmath>

// Against the local server, packs that would cost real money are paid for with days on which the player was here. He
// has as many of them as the login reward has counted, less those already spent (iCostMoneyCount). The game and its
// server share this code.

// Returns the price of a pack: one day for each dollar, rounded up, if the pack gives diamonds; otherwise 0.
inline int PriceInDays(const QVGame::StoreItem &row)
{
	const bool isCard = row.mType == GSProto::enStoreType_LimitCount; // the month card or the pass of a festival
	const bool givesDiamonds = row.mType == GSProto::enStoreType_Diamond || (isCard && row.mValue > 0) ||
							   std::ranges::any_of(ReadAwardList(row.mReward), IsDiamonds);
	return givesDiamonds ? int(std::ceil(row.mPrice)) : 0;
}
