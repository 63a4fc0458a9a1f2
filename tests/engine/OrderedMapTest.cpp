#include "engine/OrderedMap.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

TEST(OrderedMap, KeepsTheOrderOfInsertion)
{
	OrderedMap<std::string, int> map{{"z", 1}, {"a", 2}, {"m", 3}};
	map["z"] = 4;
	EXPECT_THAT(map, ElementsAre(Pair("z", 4), Pair("a", 2), Pair("m", 3)));
	EXPECT_EQ(map.erase("z"), 1u);
	EXPECT_EQ(map.erase("z"), 0u);
	map["z"] = 5;
	EXPECT_THAT(map, ElementsAre(Pair("a", 2), Pair("m", 3), Pair("z", 5)));
	EXPECT_THROW(map.at("none"), std::out_of_range);
	EXPECT_FALSE(map.contains("none"));
}

TEST(OrderedMap, CopiesAndMovesAreWhole)
{
	OrderedMap<int, std::string> map{{2, "two"}, {1, "one"}};
	OrderedMap<int, std::string> copy = map;
	map.clear();
	copy[1] = "uno";
	EXPECT_THAT(copy, ElementsAre(Pair(2, "two"), Pair(1, "uno")));

	const std::string *entry = &copy.at(2);
	map = std::move(copy);
	map.erase(1);
	EXPECT_EQ(&map.at(2), entry);
	EXPECT_EQ(map.find(1), map.end());
}
