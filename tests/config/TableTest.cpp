#include "config/TableFiles.h"

#include "config/DailyTaskFactory.h"
#include "config/SoundManager.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using SoundTable = ConfigTable<QVGame::Sound>;

TEST_F(TableFiles, RowsAreFoundByNumberAndKeepTheOrderOfTheFile)
{
	for (auto [id, clip] : {std::pair(5, "a"), {3, "b"}, {5, "c"}, {0, "d"}, {-1, "e"}})
		Add<QVGame::Sound>({.mID = id, .mValue = clip});
	Load();
	SoundTable sounds;
	ASSERT_TRUE(sounds.Load());
	std::string order;
	for (const auto &row : sounds.Rows())
		order += row->mValue;
	EXPECT_EQ(order, "cbde") << "the later row counts, in the place of the earlier one";
	EXPECT_EQ(sounds.Find(5)->mValue, "c");
	EXPECT_EQ(sounds.Find(-1)->mValue, "e");
	EXPECT_FALSE(sounds.Find(4));
	EXPECT_EQ(SoundManager::GetInstance().GetSoundStr(3), "b");
	EXPECT_EQ(SoundManager::GetInstance().GetSoundStr(4), "");
}

TEST_F(TableFiles, SomeAreFoundByTwoNumbers)
{
	using Row = QVGame::TalentLvupItem;
	for (auto [id, hero] : {std::pair(3, 2), {3, 1}, {0, 0}, {300, 1}, {300, 0}})
		Add<QVGame::TalentLvup>({.mID = id, .mHeroID = hero});
	Load();
	ConfigTable<QVGame::TalentLvup, &Row::mID, &Row::mHeroID> talents;
	ASSERT_TRUE(talents.Load());
	EXPECT_EQ(talents.Find(515)->mHeroID, 2);
	EXPECT_EQ(talents.Find(259)->mHeroID, 1);
	EXPECT_EQ(talents.Rows().size(), 3u) << "without 0 and 0, and with 300 and 1 once";
}

TEST_F(TableFiles, AMissingOrDamagedFileLeavesTheTableAsItWas)
{
	Add<QVGame::Sound>({.mID = 1, .mValue = "click"});
	files["cut"] = files["Sound"].substr(0, 4);
	files["rule"] = "";
	Load();
	EXPECT_THAT(log, IsEmpty()) << "a table without a file has no rows";

	SoundTable sounds;
	ASSERT_TRUE(sounds.Load());
	EXPECT_FALSE(sounds.Load(TableSource::Bundle, "no such file"));
	EXPECT_THAT(log, IsEmpty());
	EXPECT_FALSE(sounds.Load(TableSource::Bundle, "cut"));
	EXPECT_THAT(log, ElementsAre(HasSubstr("cut")));
	EXPECT_TRUE(sounds.Find(1));
	EXPECT_TRUE(sounds.Load(TableSource::Bundle, "rule"));
	EXPECT_THAT(sounds.Rows(), IsEmpty());
}

TEST_F(TableFiles, TheSignInPresentsOfAMonthComeDayByDay)
{
	for (int month : {5, 6})
		for (int day = 1; day <= 30; day++)
			Add<QVGame::SignIn>({.mMonth = month, .mDay = day});
	Load();
	auto days = DailyTaskFactory::GetInstance().GetSignInItemByMonth(5);
	ASSERT_EQ(days.size(), 30u);
	EXPECT_EQ(days.front()->mDay, 1);
	EXPECT_EQ(days.back()->mDay, 30);
	EXPECT_THAT(DailyTaskFactory::GetInstance().GetSignInItemByMonth(7), IsEmpty());
}
