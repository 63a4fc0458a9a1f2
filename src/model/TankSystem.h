#pragma once

#include "model/Entity.h"
#include "model/TankItemInfo.h"

#include <vector>

// The heroes and the counters of the player.
class TankSystem : public EntitySubSystem {
public:
	// The player's own order; all, or those at one position.
	std::vector<TankItemInfo> GetHaveTankItemInfoList(int position = -1) const
	{
		(void)position;
		return {};
	}
};
