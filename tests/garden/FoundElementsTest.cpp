#include "garden/FoundElements.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(FoundElements, AreBitsThatOnlyFindingSets)
{
	FoundElements found;
	EXPECT_FALSE(found.IsFound(250));
	EXPECT_THAT(found.Found(), IsEmpty()) << "asking changes nothing";
	EXPECT_TRUE(found.Find(250));
	EXPECT_FALSE(found.Find(250));
	EXPECT_THAT(found.Found(), ElementsAre(0, 0, 0, 0, 0, 0, 0, 1u << 26));
	EXPECT_TRUE(found.Find(300007));
	EXPECT_TRUE(found.IsFound(300000)) << "whatever the count";
	EXPECT_EQ(found.Found()[0], 1u << 3);
	EXPECT_FALSE(found.Find(0));
	EXPECT_FALSE(found.SetAward(250, false));
}

TEST(FoundElements, JoinWhatTheServerHas)
{
	FoundElements found;
	found.Find(1);
	found.SetAward(1, true);
	EXPECT_FALSE(found.IsLoaded());
	found.Load({1u << 2, 1}, {1u << 2});
	EXPECT_TRUE(found.IsLoaded());
	EXPECT_THAT(found.Found(), ElementsAre(1u << 1 | 1u << 2, 1));
	EXPECT_THAT(found.Awards(), ElementsAre(1u << 1 | 1u << 2));
	found.SetAward(2, false);
	found.Load({1u << 3}, {1u << 2});
	EXPECT_TRUE(found.IsFound(3));
	EXPECT_FALSE(found.HasAward(2)) << "it has been taken meanwhile";
}
