#pragma once

#include "model/PlayInfoData.h"
#include "records/qv_progress.h"

// The chests that the activity points of a day open: each is a row of the shop that can be bought once.
namespace activityChest {

enum class State { Shut, Ready, Taken };

int ShopIdOf(const QVGame::VitalityRewardItem &row); // 0 when the row names no shop row
State StateFor(const PlayInfoData &profile, const QVGame::VitalityRewardItem &row);
}
