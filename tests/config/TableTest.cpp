#include "config/TableFiles.h"

#include "config/CsvS2CFieldDicTool.h"
#include "config/DailyTaskFactory.h"
#include "config/PVEFactory.h"
#include "config/SoundManager.h"
#include "config/enGlobal.h"
#include "model/BuildingLvUpFactory.h"
#include "model/PVESystem.h"
#include "model/ShopFactory.h"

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

TEST_F(TableFiles, AnOpponentWithoutCardsHasThoseOfTheLevel)
{
	Add<QVGame::PvELevel>({.mID = 1, .mRobotID = "fox", .mCards = "7#8", .mPvEType = 2});
	Add<QVGame::PvELevel>({.mID = 2, .mRobotID = "owl", .mCards = "7#8"});
	Add<QVGame::PvERobot>({.mAccoutID = "fox", .mID = 1});
	Add<QVGame::PvERobot>({.mAccoutID = "owl", .mCommanderCard = "9", .mID = 2});
	Load();
	const PVEFactory &levels = PVEFactory::GetInstance();
	EXPECT_EQ(levels.GetPveRobot(1)->mCommanderCard, "7#8");
	EXPECT_EQ(levels.PveRobotItem("fox")->mCommanderCard, "") << "the table stays as it is";
	EXPECT_EQ(levels.GetPveRobot(2)->mCommanderCard, "9");
	EXPECT_FALSE(levels.GetPveRobot(3));
	EXPECT_TRUE(levels.IsBossLevel(1));
	EXPECT_FALSE(levels.IsBossLevel(2));
	EXPECT_EQ(PVESystem::GetPveNodeID(), 0) << "nobody has signed in";
}

TEST_F(TableFiles, LevelsBelongToAreas)
{
	for (auto [id, area, ground, kind] : {std::tuple(1, 7, 3, 1), {2, 7, 3, 2}, {3, 5, 4, 1}})
		Add<QVGame::PvELevel>({.mID = id, .mAreaId = area, .mMapStyle = ground, .mPvEType = kind});
	Load();
	const PVEFactory &levels = PVEFactory::GetInstance();
	EXPECT_EQ(levels.GetAreaInfo(1)->mID, 3);
	EXPECT_EQ(levels.GetBossInfo(0)->mID, 2);
	EXPECT_FALSE(levels.GetBossInfo(1));
	for (int index : {-1, 2})
		EXPECT_FALSE(levels.GetAreaInfo(index));
	EXPECT_EQ(levels.GetAreaIndex(4), 1);
	EXPECT_EQ(levels.GetAreaIndex(9), -1);
}

TEST_F(TableFiles, BuildingsAreFoundByWhoSellsThem)
{
	Add<QVGame::BuildingBuild>({.mBuildingId = 1, .mShopId = 5});
	Add<QVGame::BuildingBuild>({.mBuildingId = 2, .mShopId = 5});
	Add<QVGame::Global>({.mID = enGlobal::KEY_DIAMOND_BUILDINGTIME, .mValue1 = "60"});
	Add<QVGame::Localization>({.mID = 2, .mLanguage = "en"});
	for (auto [id, text] : {std::pair(386, "{0}d {1}h"), {387, "{0}h {1}min"}, {388, "{0}min {1}s"}, {389, "{0}s"}})
		Add<QVGame::Language>({.mID = id, .mValue = text}, "en");
	Load();
	const BuildingLvUpFactory &buildings = BuildingLvUpFactory::GetInstance();
	EXPECT_EQ(buildings.BuildingBuildItemByShopId(5)->mBuildingId, 2);
	EXPECT_EQ(buildings.BuildingBuildItemByShopId(6)->mBuildingId, 0);
	EXPECT_EQ(BuildingLvUpFactory::GetNeedDiamondByType(61, 0), 2);
	EXPECT_EQ(BuildingLvUpFactory::GetNeedDiamondByType(61, 1), 0) << "without a price it costs nothing";

	for (auto [seconds, text] : {std::pair(59, "59s"), {60, "1min 0s"}, {86399, "23h 59min"}, {90000, "1d 1h"}})
		EXPECT_EQ(BuildingLvUpFactory::GetTimeStr(seconds), text);

	const auto missing = BuildingLvUpFactory::GetAddSource("1#9#100#1#10#5#1#99#1");
	EXPECT_EQ(missing.iron, 100);
	EXPECT_EQ(missing.source, 5);
}

TEST_F(TableFiles, AStallHasThirteenSlots)
{
	QVGame::FenroMaketItem stall{.mShopID1 = "5", .mShopID13 = "6#7"};
	EXPECT_EQ(ShopFactory::GetFenroMaketCell(stall, 1), "5");
	EXPECT_EQ(ShopFactory::GetFenroMaketCell(stall, 13), "6#7");
	EXPECT_EQ(ShopFactory::GetFenroMaketCell(stall, 0), "");
	EXPECT_EQ(ShopFactory::GetFenroMaketCell(stall, 14), "");
}

TEST_F(TableFiles, TheServersFieldsHaveNamesOfTheirOwn)
{
	files["S2CFieldDic"] = "<Dictionary><!-- of one table --><Class Name='Exp'><Field Server='level' Client='mID' "
						   "FieldNum='1' Type='int'/></Class></Dictionary>";
	Load();
	CsvS2CFieldDicTool::Load();
	EXPECT_EQ(CsvS2CFieldDicTool::ClientName("Exp", "level"), "mID");
	EXPECT_EQ(CsvS2CFieldDicTool::ClientName("Exp", "?"), "");
	EXPECT_EQ(CsvS2CFieldDicTool::FieldCount("Exp"), 1);
	EXPECT_EQ(CsvS2CFieldDicTool::ServerName("Exp", 1), "level");
	EXPECT_EQ(CsvS2CFieldDicTool::TypeOf("Exp", 2), "");
}
