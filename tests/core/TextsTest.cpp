#include "config/PreRunManager.h"
#include "config/TableFiles.h"

#include "config/GameTool.h"
#include "config/LocManager.h"
#include "config/ReservedWordsManager.h"
#include "config/TimeTexts.h"
#include "core/BuildSystemConfig.h"
#include "core/LocalConstKey.h"
#include "core/ProfileManager.h"
#include "core/VersionData.h"
#include "engine/FormatError.h"
#include "model/Actor.h"
#include "model/GameManager.h"
#include "model/PlayerNotes.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class Texts : public TableFiles {
protected:
	void AddText(const std::string &language, int id, const std::string &text)
	{
		Add<QVGame::Language>({.mID = id, .mValue = text}, language);
	}
};

TEST_F(Texts, ComeInTheChosenLanguageAndElseInEnglish)
{
	EXPECT_EQ(PreRunManager::GetInstance().GetText(12), "");
	for (auto [id, name] : {std::pair(1, "cn"), {2, "en"}, {3, "missing"}})
		Add<QVGame::Localization>({.mID = id, .mLanguage = name, .mLanguageDes = "language"});
	AddText("en", 12, "lost");
	AddText("en", 13, "found");
	AddText("cn", 12, "断线");
	Load();
	PreRunManager::GetInstance().Init();
	EXPECT_THAT(log, IsEmpty());

	auto expect = [](int id, const char *text) {
		EXPECT_EQ(PreRunManager::GetInstance().GetText(id), text);
		EXPECT_EQ(LocManager::GetInstance().GetText(id), text);
	};
	for (int language : {2, 3, 99}) {
		Preferences::SetInt("LanguageType", language);
		expect(12, "lost");
	}
	Preferences::SetInt("LanguageType", 1);
	expect(12, "断线");
	expect(13, "");
	EXPECT_EQ(LocManager::GetInstance().GetText(13, false), "found");
	EXPECT_TRUE(PreRunManager::GetInstance().GetLocalizationItem(3));
	EXPECT_EQ(LocManager::GetLanguageAB(SystemLanguage::Ukrainian), 10);
	EXPECT_EQ(LocManager::GetLanguageAB(SystemLanguage::Icelandic), 2);
}

TEST_F(Texts, ReservedWordsCountOnlyWhereTheGameIsSoldByAChannel)
{
	Add<QVGame::ReservedWords>({.mID = 1});
	Add<QVGame::ReservedWords>({.mKey = "Admin", .mID = 2});
	Load();
	const auto &words = ReservedWordsManager::GetInstance();
	EXPECT_FALSE(words.HasKey("TheAdmin"));
	BuildSystemConfig::BUILD_TARGET = BuildSystemConfig::TARGET_custom;
	EXPECT_TRUE(words.HasKey("TheAdmin"));
	EXPECT_FALSE(words.HasKey("theadmin"));
	World::End();
	EXPECT_EQ(BuildSystemConfig::BUILD_TARGET, "google");
}

TEST_F(Texts, TellTimes)
{
	for (auto [id, text] : {std::pair(1484, "d "), {1485, "h"}, {1486, "m"}, {1546, "hours"}, {1547, "min"},
			 {1756, "days "}, {541, "{0} days ago"}, {542, "{0} hours ago"}, {543, "{0} minutes ago"},
			 {62200, "{0} {1}, {2}"}, {62212, "December"}})
		AddText("en", id, text);
	Add<QVGame::Localization>({.mID = 2, .mLanguage = "en"});
	Load();

	using Tell = std::string (*)(int);
	struct {
		Tell tell;
		std::vector<std::pair<int, const char *>> cases;
	} tables[] = {
		{GameTool::GetFreeChestDscTimeBySecond,
			{{0, ""}, {3599, "00:59:59"}, {36000, "10:00:00"}, {90000, "25:00:00"}}},
		{GameTool::GetMMSSTimeBySecond, {{0, "00:00"}, {65, "01:05"}, {600, "10:00"}, {6000, "100:00"}}},
		{GameTool::GetDscTimeBySecond,
			{{0, ""}, {30, "1min"}, {120, " 2min"}, {3600, "1hours"}, {3660, "1hours 1min"}}},
		{GameTool::GetDDHHTimeBySecond, {{0, ""}, {7200, "2h"}, {86400, "1d 0h"}}},
		{GameTool::GetDDHHMMTimeBySecond, {{0, ""}, {86400 + 3661, "1d 1h 1m"}}},
		{GameTool::GetNormalTimeBySecond, {{3600, "60:00"}, {3601, "1hours"}, {86400, "24hours"}, {86401, "1d 0h"}}},
		{GameTool::GetNormal2TimeBySecond, {{59, "00:59"}, {86401, "1d 0h 0m"}}},
		{GameTool::GetDscTimeByHour, {{0, "1hours"}, {5, "5hours"}, {48, "2days"}, {49, "2days 1hours"}}},
		{timeTexts::LastHere,
			{{59, "0 minutes ago"}, {3600, "1 hours ago"}, {86399, "23 hours ago"}, {86400, "1 days ago"}}},
	};
	for (const auto &table : tables)
		for (auto [time, text] : table.cases)
			EXPECT_EQ(table.tell(time), text) << time;
	EXPECT_EQ(timeTexts::Moment(DateTime(2026, 12, 24, 7, 56, 6)), "24 December, 07:56");

	EXPECT_TRUE(GameTool::IsSameDay(86400, 86400 * 2 - 1));
	EXPECT_FALSE(GameTool::IsSameDay(86400, 86400 * 32)) << "the same day of another month";
}

TEST_F(Texts, ColoursWidthsAndCodes)
{
	EXPECT_EQ(GameTool::GetColorStr(enGameColor_10), "[fff45c]");
	EXPECT_EQ(GameTool::GetColor(enGameColor_10), (Color{1, 244 / 255.0f, 92 / 255.0f, 1}));
	for (int none : {0, 18}) {
		EXPECT_EQ(GameTool::GetColorStr(none), "[FFFFFF]");
		EXPECT_EQ(GameTool::GetColor(none), Color());
	}
	for (auto [width, text] : {std::pair(0, ""), {3, "ab"}, {4, "ab地"}, {5, "ab地c"}, {6, "ab地c"}, {7, "ab地c😀"}})
		EXPECT_EQ(GameTool::SubInputString("ab地c😀", width), text) << width;
	EXPECT_EQ(GameTool::CalculateString("ab地c😀"), 7);

	EXPECT_EQ(GameTool::CalcStringMd5(""), "d41d8cd98f00b204e9800998ecf8427e");
	EXPECT_EQ(GameTool::Base64Decode("5Zyw"), "地");
	EXPECT_THAT(log, IsEmpty());
	EXPECT_EQ(GameTool::Base64Decode("Hello!"), "Hello!");
	EXPECT_THAT(log, SizeIs(1));
}

TEST_F(Texts, NotesOfAPlayerBelongToTheAccountAndTheZone)
{
	auto &game = GameManager::GetInstance();
	PlayerNotes::Set("tip", "seen");
	EXPECT_EQ(PlayerNotes::Get("tip"), "");

	game.CreateActorFromNet();
	RecordRef<PlayInfoData> profile = game.mActor->mPlayInfoData;
	profile->mUUID = "a1b2";
	EXPECT_EQ(PlayerNotes::Get("tip"), "") << "nothing was kept without a player";
	PlayerNotes::Set("tip", "no zone");
	Preferences::SetInt(LocalConstKey::ZoneId, 7);
	EXPECT_EQ(PlayerNotes::Get("tip"), "");
	PlayerNotes::Set("tip", "seen");
	EXPECT_EQ(Preferences::GetText("a1b27tip"), "seen");
	profile->mUUID = "c3";
	EXPECT_EQ(PlayerNotes::Get("tip"), "");
	Preferences::SetInt(LocalConstKey::ZoneId, -1);
	profile->mUUID = "a1b2";
	EXPECT_EQ(PlayerNotes::Get("tip"), "no zone");
}

TEST_F(Texts, ProfilesAreKeptByAccountAndZone)
{
	Preferences::SetText(LocalConstKey::UserUUID, "a1b2");
	Preferences::SetInt(LocalConstKey::ZoneId, 7);
	Preferences::SetText(LocalConstKey::NickName, "Bee");
	Preferences::SetInt(LocalConstKey::HeadID, 3);
	ProfileManager::GetInstance().Save();
	Preferences::SetText(LocalConstKey::NickName, "Wasp");

	const UserInfo kept = ProfileManager::GetData("a1b27");
	EXPECT_EQ(kept.mAccount, "a1b2");
	EXPECT_EQ(kept.mName, "Bee");
	EXPECT_EQ(kept.mHeadID, 3);
	ProfileManager::Del("a1b27");
	EXPECT_EQ(ProfileManager::GetData("a1b27").mName, "");
	EXPECT_FALSE(Preferences::Has("a1b27.mHeadID"));
}

TEST_F(Texts, AVersionFitsIntoOneNumber)
{
	EXPECT_EQ(VersionData::VersionString2Int("1.11.0.1000"), 1 * 65536 + 11 * 256);
	EXPECT_EQ(VersionData::VersionString2Int("1.2.300"), 65536 + 512 + 44);
	EXPECT_EQ(VersionData::VersionString2Int("1.2"), 0);
	EXPECT_THROW(VersionData::VersionString2Int("1.x.3"), FormatError);
}
