#include "engine/DateTime.h"

#include "engine/World.h"
#include "support/TimeZoneOf.h"

#include <gtest/gtest.h>

TEST(DateTime, CountsFromYearOne)
{
	EXPECT_EQ(DateTime().ToText(), "0001-01-01 00:00:00");
	EXPECT_EQ(DateTime().PlusSeconds(86399).ToText(), "0001-01-01 23:59:59");
	EXPECT_EQ(DateTime().PlusSeconds(86400).Day(), 2);
	EXPECT_EQ(DateTime(1970, 1, 1), DateTime::UnixStart());
	EXPECT_EQ(DateTime::UnixStart().PlusMilliseconds(1646092799123).ToText(), "2022-02-28 23:59:59");
	EXPECT_EQ(DateTime::UnixStart().PlusMilliseconds(1646092799123).Millisecond(), 123);

	const DateTime sunday(2022, 5, 1, 13, 5, 9);
	EXPECT_EQ(sunday.DayOfWeek(), 0);
	EXPECT_EQ(sunday.PlusSeconds(3 * 86400).DayOfWeek(), 3);
	EXPECT_EQ(sunday.PlusSeconds(-1.5).SecondsSince(sunday), -1.5);
}

TEST(DateTime, SenselessCountsStayInTheCalendar)
{
	EXPECT_EQ(DateTime().PlusSeconds(1e300).Year(), 9999);
	EXPECT_EQ(DateTime(2022, 1, 1).PlusSeconds(-1e300), DateTime());
}

TEST(DateTime, LocalTimeKnowsSummerTimeAndTravels)
{
	TimeZoneOf here("CET-1CEST,M3.5.0,M10.5.0/3");
	EXPECT_EQ(DateTime(2022, 1, 1, 23, 30).ToLocal().ToText(), "2022-01-02 00:30:00");
	EXPECT_EQ(DateTime(2022, 7, 1, 23, 30).ToLocal().ToText(), "2022-07-02 01:30:00");
	here.GoTo("<-0930>9:30");
	EXPECT_EQ(DateTime(2022, 7, 1).ToLocal().ToText(), "2022-06-30 14:30:00");
}

TEST(DateTime, ATestMovesTheClockWithItsFrames)
{
	World::Frame(1);
	DateTime::SetClock(DateTime(2022, 5, 1, 12), -3600);
	World::Frame(0.25f);
	EXPECT_EQ(DateTime::UtcNow().Millisecond(), 250);
	EXPECT_EQ(DateTime::Now().Hour(), 11);
	DateTime::SetClock();
	World::End();
	EXPECT_GT(DateTime::UtcNow(), DateTime(2025, 1, 1));
}
