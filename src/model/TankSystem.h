#pragma once

#include "model/Entity.h"
#include "model/TankItemInfo.h"

#include <vector>

// The heroes and the counters of the player.
class TankSystem : public EntitySubSystem {
public:
	// All heroes, or those at one position; so far nobody has any.
	std::vector<TankItemInfo> GetHaveTankItemInfoList(int position = -1) const
	{
		(void)position;
		return {};
	}
};
