#include "garden/SaveSchedule.h"

#include <gtest/gtest.h>

namespace {
constexpr int Elements = SaveMapFlags::TileLayer1, Fog = SaveMapFlags::TileLayer5, Workers = SaveMapFlags::Tuvo;
}

TEST(SaveSchedule, SendsAllThatIsDueAtOnceAndThenWaits)
{
	SaveSchedule saves;
	saves.Ask(1 | 4 | 8); // layers that only the server changes
	EXPECT_EQ(saves.Begin(0), 0);
	saves.Ask(Elements | Fog | Workers);
	EXPECT_EQ(saves.Begin(0, Elements | Workers), Elements | Workers);
	saves.Ask(Elements);
	EXPECT_EQ(saves.Begin(1), 0);
	saves.End(Fog, true, 1); // an answer to a save that was never sent
	EXPECT_EQ(saves.Begin(1), 0);
	saves.End(Elements, true, 1);
	EXPECT_EQ(saves.Begin(1), Elements | Fog) << "the workers need no answer";
	saves.End(Elements | Fog, true, 2);
	EXPECT_EQ(saves.Unsaved(), 0);
}

TEST(SaveSchedule, WhatWasRefusedGoesAgainAfterAPauseThatGrows)
{
	SaveSchedule saves;
	saves.Ask(Elements);
	double now = 0;
	for (double pause : {1, 2, 4, 8, 16, 32, 60, 60}) {
		ASSERT_EQ(saves.Begin(now), Elements) << pause;
		saves.End(Elements, false, now);
		EXPECT_EQ(saves.Begin(now + pause - 0.01), 0) << pause;
		saves.Ask(Fog);
		EXPECT_EQ(saves.Begin(now), Fog) << "the others need not wait for it";
		saves.End(Fog, true, now);
		now += pause;
	}
	EXPECT_EQ(saves.Begin(now), Elements);
	saves.End(Elements, true, now);
	saves.Ask(Elements);
	EXPECT_EQ(saves.Begin(now), Elements) << "all is well again";
}

TEST(SaveSchedule, WhatNobodyAnswersGoesAgain)
{
	SaveSchedule saves;
	saves.Ask(Elements);
	saves.Begin(0);
	EXPECT_EQ(saves.Begin(19.9), 0);
	EXPECT_TRUE(saves.IsUnderway()) << "an answer may still come, and is that to this save";
	EXPECT_EQ(saves.Begin(20), 0);
	EXPECT_EQ(saves.Begin(21), Elements);
	saves.Lose();
	EXPECT_EQ(saves.Begin(21), Elements) << "a new connection knows nothing of it";
}
