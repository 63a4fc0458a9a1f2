#pragma once

#include "model/Entity.h"
#include "model/TankItemInfo.h"

#include <vector>

namespace GSProto {
struct SCMessage;
}

// The heroes and the counters of the player.
class TankSystem : public EntitySubSystem {
public:
	TankSystem();

	// All that the player has. The answer is not read yet, but the question for the progress follows it.
	void SendQueryAssetsRequest();

	// All heroes, or those at one position; so far nobody has any.
	std::vector<TankItemInfo> GetHaveTankItemInfoList(int position = -1) const
	{
		(void)position;
		return {};
	}

private:
	void OnMyTankRecvPackage(const GSProto::SCMessage &message);
};
