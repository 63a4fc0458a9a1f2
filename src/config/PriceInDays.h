#pragma once

#include "config/AwardList.h"
#include "records/gs_economy.h"
#include "records/qv_shop.h"

#include <algorithm>
#include <cmath>

// The till of this machine takes no money, but days on which the player was here: those of the login reward, less what
// he has given so far (iCostMoneyCount). The game and its server go by this.

// One for each dollar of a pack that brings diamonds, and nothing for all else.
inline int PriceInDays(const QVGame::StoreItem &row)
{
	const bool isCard = row.mType == GSProto::enStoreType_LimitCount; // of the month, or a festival's pass
	const bool givesDiamonds = row.mType == GSProto::enStoreType_Diamond || (isCard && row.mValue > 0) ||
							   std::ranges::any_of(ReadAwardList(row.mReward), IsDiamonds);
	return givesDiamonds ? int(std::ceil(row.mPrice)) : 0;
}
