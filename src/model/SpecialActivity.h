#pragma once

#include "engine/DateTime.h"

// What each Wednesday and Thursday offers to players from level 6 on, one thing a week, in turn.
enum eSpecialActivityType {
	eSAT_None,
	eSAT_EnergyDrop, // drops of energy float by, from noon for ten hours
	eSAT_GoldSpeedUp,
	eSAT_PearlMerchants,
	eSAT_BuildSpeed,
};

struct SpecialActivity {
	eSpecialActivityType kind = eSAT_None;
	int leftTime = 0; // seconds; the drops end before their day does, and then it is below 0
};

SpecialActivity GenerateSpecialActivity(DateTime now, int level);
// For this player, by the server's clock.
SpecialActivity CurrentSpecialActivity();
