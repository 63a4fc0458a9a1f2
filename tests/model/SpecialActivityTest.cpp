#include "model/SpecialActivity.h"

#include <gtest/gtest.h>

TEST(SpecialActivity, ComesOnWednesdaysAndThursdaysInTurn)
{
	const struct {
		DateTime now;
		int level;
		eSpecialActivityType kind;
		int leftTime;
	} cases[] = {
		{DateTime(2022, 5, 4, 11, 59, 59), 6, eSAT_None, 0}, {DateTime(2022, 5, 4, 12), 6, eSAT_EnergyDrop, 36000},
		{DateTime(2022, 5, 4, 12), 5, eSAT_None, 0}, {DateTime(2022, 5, 4, 23), 6, eSAT_EnergyDrop, -3600},
		{DateTime(2022, 5, 9), 6, eSAT_None, 0}, // a Monday
		{DateTime(2022, 5, 11), 6, eSAT_GoldSpeedUp, 2 * 86400},
		{DateTime(2022, 5, 19, 6), 6, eSAT_PearlMerchants, 18 * 3600},
		{DateTime(2022, 5, 26, 18), 6, eSAT_BuildSpeed, 21600}, {DateTime(2022, 6, 1, 13), 6, eSAT_EnergyDrop, 32400},
		{DateTime(2022, 8, 31, 23, 59, 59), 6, eSAT_GoldSpeedUp, 86401}, // the Friday lies in the next month
		{DateTime(1970, 1, 1, 13), 6, eSAT_None, 0},                     // the server has not told the time yet
	};
	for (const auto &[now, level, kind, leftTime] : cases) {
		const SpecialActivity activity = GenerateSpecialActivity(now, level);
		EXPECT_EQ(activity.kind, kind) << now.ToText();
		EXPECT_EQ(activity.leftTime, leftTime) << now.ToText();
	}
}
