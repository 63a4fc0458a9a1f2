#include "engine/Preferences.h"

#include "engine/Files.h"
#include "engine/Log.h"

#include <gmock/gmock.h>

#include <filesystem>

using testing::HasSubstr;

namespace {
struct PreferencesFile : testing::Test {
	PreferencesFile()
	{
		std::filesystem::create_directories(folder);
		SetLogListener([this](LogLevel, std::string_view text) { log += text; });
	}
	~PreferencesFile()
	{
		SetLogListener({});
		Preferences::Close();
		std::filesystem::remove_all(folder);
	}

	std::string folder = testing::TempDir() + "preferences" + std::to_string(getpid());
	std::string file = folder + "/preferences.json";
	std::string log;
};
}

TEST_F(PreferencesFile, KeepsEveryChangeOnTheDisk)
{
	Preferences::Open(file);
	Preferences::SetText("receiptdata", "{\"a\":\"b\\n\"} 木 \xFF");
	Preferences::SetInt("ZoneId", -7);
	Preferences::SetFloat("localizedPrice", 4.99f);
	Preferences::SetFloat("whole", 5);
	Preferences::SetInt("gone", 1);
	Preferences::Delete("gone");

	Preferences::Open(file); // as after a crash: nobody has closed anything
	EXPECT_EQ(Preferences::GetText("receiptdata"), "{\"a\":\"b\\n\"} 木 \uFFFD");
	EXPECT_EQ(Preferences::GetInt("ZoneId", -1), -7);
	EXPECT_EQ(Preferences::GetFloat("localizedPrice"), 4.99f);
	EXPECT_EQ(Preferences::GetFloat("whole"), 5);
	EXPECT_FALSE(Preferences::Has("gone"));
	EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600));
	EXPECT_EQ(log, "");
}

TEST_F(PreferencesFile, AnotherKindReadsAsMissing)
{
	Preferences::SetText("ZoneId", "7");
	EXPECT_EQ(Preferences::GetInt("ZoneId", -1), -1);
	EXPECT_TRUE(Preferences::Has("ZoneId"));
	EXPECT_EQ(Preferences::GetText("absent", "default"), "default");
}

TEST_F(PreferencesFile, SetsADamagedFileAsideAndBeginsEmpty)
{
	for (const char *damaged : {"{\"ZoneId\": 3, ", "", "[1]", "{\"ZoneId\": [3]}", "{\"ZoneId\": true}"}) {
		log.clear();
		ASSERT_TRUE(WriteFile(file, damaged));
		Preferences::Open(file);
		EXPECT_FALSE(Preferences::Has("ZoneId"));
		EXPECT_THAT(log, HasSubstr("begin anew"));
		EXPECT_EQ(ReadFile(file + ".damaged"), damaged);
		Preferences::SetInt("ZoneId", 4);
		Preferences::Open(file);
		EXPECT_EQ(Preferences::GetInt("ZoneId"), 4);
	}
}

TEST_F(PreferencesFile, GoesOnInMemoryWhereNothingCanBeWritten)
{
	Preferences::Open(folder + "/missing/preferences.json");
	Preferences::SetInt("ZoneId", 4);
	Preferences::SetInt("ZoneId", 5);
	EXPECT_EQ(Preferences::GetInt("ZoneId"), 5);
	EXPECT_THAT(log, HasSubstr("cannot be written"));
	EXPECT_EQ(log.find("cannot"), log.rfind("cannot"));
}
