#include "model/MarketGoods.h"

#include <gmock/gmock.h>

using namespace marketGoods;
using testing::AnyOf;
using testing::ElementsAre;

TEST(MarketGoods, TheLevelAndWhatWasFoundDecideWhatLiesInAColumn)
{
	const std::string column = "11#1#5#0|12#5#9#1|13#5#99#0|broken#1#99#0|14#1";
	const IsFound all = [](int) { return true; }, none = [](int) { return false; };
	struct Case {
		int level;
		const IsFound &isFound;
		int byLevel, lastFound;
	};
	// Who has not found 12 sees an empty place, not the next one.
	for (const Case &c :
		{Case{4, all, 11, 13}, {5, all, 12, 13}, {5, none, 0, 13}, {9, none, 13, 13}, {99, all, 0, 13}}) {
		EXPECT_EQ(ByLevel(column, c.level, c.isFound), c.byLevel) << c.level;
		EXPECT_EQ(LastFound(column, c.isFound), c.lastFound) << c.level;
	}
	EXPECT_EQ(LastFound("11#1#5#0|12#5#9#1", none), 11);
	EXPECT_EQ(LastFound("", all), 0);
}

TEST(MarketGoods, TheChoiceOfADayHoldsUntilTheNextDay)
{
	constexpr std::int64_t day = 86400, now = 800 * day + 100;
	const std::string note = NewNote("21#22#23", now);
	const std::optional<int> choice = ReadNote(note, now);
	ASSERT_TRUE(choice);
	EXPECT_THAT(*choice, AnyOf(21, 22, 23));
	EXPECT_EQ(ReadNote(note, now + day - 101), choice);
	// The note does not count on the same day of another month either.
	for (std::int64_t later : {now + day - 100, now + 31 * day})
		EXPECT_FALSE(ReadNote(note, later)) << later;
	EXPECT_FALSE(ReadNote("21", now));
	EXPECT_EQ(NewNote("", now), "");
}

TEST(MarketGoods, GiftsShowByTheirSeries)
{
	const auto gift = [](std::string id, std::string series, bool isDue, bool isOwned) {
		QVGame::StoreItem row;
		row.mID = std::move(id);
		row.mGiftSeries = std::move(series);
		return Gift{.row = RecordRef<QVGame::StoreItem>(row), .isDue = isDue, .isOwned = isOwned};
	};
	const auto names = [](const std::vector<Gift> &gifts) {
		std::vector<std::string> ids;
		for (const auto &row : ShownGifts(gifts))
			ids.push_back(row->mID);
		return ids;
	};
	EXPECT_THAT(
		names({gift("bought", "1#1", true, true), gift("first", "1#2", true, false), gift("second", "1#3", true, false),
			gift("small", "2#1", true, false), gift("any", "3#1", true, false), gift("large", "2#2", true, false),
			gift("early", "3#1", false, false), gift("none", "", true, false)}),
		ElementsAre("first", "large", "any"));
	// Whoever has a pack of series 2 is not offered a smaller one.
	EXPECT_THAT(
		names({gift("small", "2#1", true, false), gift("any", "3#1", true, false), gift("bought", "2#2", true, true)}),
		ElementsAre("any"));
}
