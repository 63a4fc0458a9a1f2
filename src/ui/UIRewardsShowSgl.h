#pragma once

#include "engine/Record.h"

#include <vector>

namespace GSProto {
struct AwardUnit;
}

// Shows what the player has won.
class UIRewardsShowSgl {
public:
	static void Open(const std::vector<RecordRef<GSProto::AwardUnit>> &awards);
};
