#include "engine/Random.h"

#include <gmock/gmock.h>

#include <climits>
#include <map>
#include <set>

TEST(Random, DrawsEveryWholeNumberButTheEnd)
{
	SeedRandom(1);
	std::set<int> drawn;
	for (int i = 0; i < 200; i++)
		drawn.insert(RandomInt(-1, 3));
	EXPECT_THAT(drawn, testing::ElementsAre(-1, 0, 1, 2));
	EXPECT_EQ(RandomInt(5, 5), 5);
	EXPECT_EQ(RandomInt(5, 1), 5);
	for (int i = 0; i < 100; i++)
		EXPECT_LT(RandomInt(INT_MIN, INT_MAX), INT_MAX);
}

TEST(Random, DecimalsStayInTheirRangeAndFillIt)
{
	SeedRandom(1);
	float least = 1, greatest = 0;
	for (int i = 0; i < 1000; i++) {
		float drawn = RandomFloat(0.2f, 0.5f);
		least = std::min(least, drawn);
		greatest = std::max(greatest, drawn);
	}
	EXPECT_GE(least, 0.2f);
	EXPECT_LT(least, 0.21f);
	EXPECT_LE(greatest, 0.5f);
	EXPECT_GT(greatest, 0.49f);
	EXPECT_EQ(RandomFloat(2, 1), 2);
}

TEST(Random, EveryOrderOfAListIsAsLikely)
{
	SeedRandom(1);
	std::map<std::vector<int>, int> drawn;
	for (int i = 0; i < 6000; i++)
		drawn[RandomSortList(std::vector{1, 2, 3})]++;
	EXPECT_EQ(drawn.size(), 6u);
	for (const auto &[order, times] : drawn)
		EXPECT_NEAR(times, 1000, 150);
	EXPECT_TRUE(RandomSortList(std::vector<int>()).empty());
}

TEST(Random, ASeedGivesTheSameDrawsAgain)
{
	SeedRandom(42);
	int first = RandomInt(0, 1000000);
	SeedRandom(42);
	EXPECT_EQ(RandomInt(0, 1000000), first);
}
