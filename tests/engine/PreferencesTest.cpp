#include "engine/Preferences.h"

#include "engine/Files.h"
#include "engine/Log.h"

#include <gmock/gmock.h>
#include <sys/wait.h>

#include <filesystem>
#include <fstream>

using testing::HasSubstr;

namespace {
struct PreferencesFile : testing::Test {
	PreferencesFile() { std::filesystem::create_directories(folder); }
	~PreferencesFile()
	{
		Preferences::Close();
		std::filesystem::remove_all(folder);
	}

	std::string folder = testing::TempDir() + "preferences" + std::to_string(getpid());
	std::string file = folder + "/preferences.json";
	std::string log;
	const LogListener listener{[this](LogLevel, std::string_view text) { log += text; }};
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

// Somebody has started the game twice.
TEST_F(PreferencesFile, KeepsWhatAnotherGameHasWrittenMeanwhile)
{
	Preferences::Open(file);
	Preferences::SetInt("own", 1);
	WriteFile(file, R"({"own": 1, "account": "a"})");
	Preferences::SetInt("later", 2);
	Preferences::Open(file);
	EXPECT_EQ(Preferences::GetText("account"), "a");
	EXPECT_EQ(Preferences::GetInt("later"), 2);
}

TEST_F(PreferencesFile, TwoGamesThatWriteAtTheSameTimeUndoNothing)
{
	constexpr int changes = 100;
	const auto write = [&](const std::string &game) {
		Preferences::Open(file);
		for (int i = 0; i < changes; i++)
			Preferences::SetInt(game + std::to_string(i), i);
	};
	const pid_t other = fork();
	if (other == 0) {
		write("other");
		_exit(log.empty() ? 0 : 1);
	}
	write("own");
	int end = 0;
	waitpid(other, &end, 0);
	EXPECT_EQ(end, 0);
	Preferences::Open(file);
	int kept = 0;
	for (int i = 0; i < changes; i++)
		kept += Preferences::Has("own" + std::to_string(i)) + Preferences::Has("other" + std::to_string(i));
	EXPECT_EQ(kept, 2 * changes);
	EXPECT_EQ(log, "");
}

TEST_F(PreferencesFile, AnotherKindReadsAsMissing)
{
	Preferences::SetText("ZoneId", "7");
	EXPECT_EQ(Preferences::GetInt("ZoneId", -1), -1);
	EXPECT_TRUE(Preferences::Has("ZoneId"));
	EXPECT_EQ(Preferences::GetText("absent", "default"), "default");
}

TEST_F(PreferencesFile, KeepsWhatItDoesNotUnderstand)
{
	ASSERT_TRUE(WriteFile(file, R"({"ZoneId": null, "list": [3], "yes": true, "large": 99999999999, "name": "Mia"})"));
	Preferences::Open(file);
	EXPECT_EQ(Preferences::GetText("name"), "Mia");
	EXPECT_EQ(Preferences::GetInt("ZoneId", 7), 7);
	EXPECT_FALSE(Preferences::Has("list"));
	Preferences::SetInt("ZoneId", 4);
	const std::string content = ReadFile(file).value();
	for (const char *kept : {"99999999999", "true", "\"ZoneId\": 4"})
		EXPECT_THAT(content, HasSubstr(kept));
	EXPECT_EQ(Preferences::TakeTrouble(), Preferences::Trouble::None);
}

// The file holds the account's id, which opens the player's garden.
TEST_F(PreferencesFile, SurvivesDamage)
{
	using Trouble = Preferences::Trouble;
	const std::string damages[] = {"", "[1]", "null", "{\"UserUUID\": \"ab", std::string(400, '\0'), "gone"};
	for (const std::string &damage : damages) {
		SCOPED_TRACE(damage);
		std::filesystem::remove_all(folder);
		std::filesystem::create_directories(folder);
		Preferences::Open(file);
		Preferences::SetText("UserUUID", "abc");
		Preferences::SetInt("ZoneId", 4);
		if (damage == "gone")
			std::filesystem::remove(file);
		else
			std::ofstream(file) << damage; // in place, as a failing disk does
		Preferences::Open(file);
		EXPECT_EQ(Preferences::GetText("UserUUID"), "abc");
		EXPECT_EQ(Preferences::TakeTrouble(), Trouble::ReadFromCopy);
		Preferences::Open(file);
		EXPECT_EQ(Preferences::GetText("UserUUID"), "abc");
		EXPECT_EQ(Preferences::TakeTrouble(), Trouble::None);
	}
	for (const char *ending : {"", ".last"})
		std::ofstream(file + ending) << "{";
	Preferences::Open(file);
	EXPECT_EQ(Preferences::TakeTrouble(), Trouble::Lost);
	EXPECT_EQ(ReadFile(file + ".damaged"), "{");
}

TEST_F(PreferencesFile, WhatCannotBeOpenedIsNotDamaged)
{
	std::filesystem::create_directory(file);
	Preferences::Open(file);
	Preferences::SetInt("ZoneId", 4);
	EXPECT_EQ(Preferences::TakeTrouble(), Preferences::Trouble::Locked);
	EXPECT_TRUE(std::filesystem::is_directory(file));
}

TEST_F(PreferencesFile, ChangesThatBelongTogetherAreWrittenTogether)
{
	Preferences::Open(file);
	{
		const Preferences::Together together;
		Preferences::SetInt("a", 1);
		Preferences::SetInt("b", 2);
		EXPECT_FALSE(std::filesystem::exists(file));
	}
	Preferences::Open(file);
	EXPECT_EQ(Preferences::GetInt("a") + Preferences::GetInt("b"), 3);
}

TEST_F(PreferencesFile, GoesOnInMemoryWhereNothingCanBeWritten)
{
	Preferences::Open(folder + "/missing/preferences.json");
	Preferences::SetInt("ZoneId", 4);
	Preferences::SetInt("ZoneId", 5);
	EXPECT_EQ(Preferences::GetInt("ZoneId"), 5);
	EXPECT_THAT(log, HasSubstr("cannot be written"));
	EXPECT_EQ(log.find("cannot"), log.rfind("cannot"));
	EXPECT_EQ(Preferences::TakeTrouble(), Preferences::Trouble::NotWritten);

	std::filesystem::create_directory(folder + "/missing");
	Preferences::Open(file);
	EXPECT_THAT(ReadFile(folder + "/missing/preferences.json").value_or(""), HasSubstr("5"))
		<< "the player has made room before the end";
}
