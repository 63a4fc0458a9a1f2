#pragma once

#include "engine/DateTime.h"

// The special offers on Wednesdays and Thursdays, for players from level 6 on. There is one each week, in turn.
enum eSpecialActivityType {
	eSAT_None,
	eSAT_EnergyDrop, // drops of energy float by, for ten hours from noon
	eSAT_GoldSpeedUp,
	eSAT_PearlMerchants,
	eSAT_BuildSpeed,
};

struct SpecialActivity {
	eSpecialActivityType kind = eSAT_None;
	int leftTime = 0; // seconds; negative after the drops of energy have ended, for the rest of the day
};

SpecialActivity GenerateSpecialActivity(DateTime now, int level);
// Returns the offer for this player, by the server's clock.
SpecialActivity CurrentSpecialActivity();
