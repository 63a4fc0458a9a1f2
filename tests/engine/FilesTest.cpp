#include "engine/Files.h"
#include "engine/Notebook.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

TEST(Files, SavedFolderFollowsTheUsersSettings)
{
	const std::string home = testing::TempDir() + "home" + std::to_string(getpid());
	const std::string oldHome = std::getenv("HOME") ? std::getenv("HOME") : "";
	struct {
		std::string data, folder;
	} cases[] = {
		{home + "/data", home + "/data/fenro"},
		{"relative", home + "/.local/share/fenro"},
		{"", home + "/.local/share/fenro"},
	};
	setenv("HOME", home.c_str(), 1);
	for (const auto &[data, folder] : cases) {
		setenv("XDG_DATA_HOME", data.c_str(), 1);
		SetSavedFolder("");
		EXPECT_EQ(SavedFolder(), folder);
		EXPECT_TRUE(std::filesystem::is_directory(folder));
		EXPECT_EQ(std::filesystem::status(folder).permissions(), std::filesystem::perms::owner_all)
			<< "for nobody else";
		std::filesystem::permissions(folder, std::filesystem::perms::all); // the next start may find it so
	}
	unsetenv("XDG_DATA_HOME");
	setenv("HOME", oldHome.c_str(), 1);
	SetSavedFolder("");
	std::filesystem::remove_all(home);
}

// The folder in the place of the new file stands for a full disk. The old page would override newer progress at the
// next start.
TEST(Pages, OneThatCannotBeReplacedIsGone)
{
	const std::string file = testing::TempDir() + "page" + std::to_string(getpid());
	const std::string name = std::filesystem::path(file).filename();
	Notebook::Open(testing::TempDir());
	Notebook::Write(name, "old");
	Notebook::Finish();
	std::filesystem::create_directory(file + ".new");
	Notebook::Write(name, "new");
	Notebook::Finish();
	EXPECT_EQ(ReadFile(file).value_or(""), "");
	Notebook::Close();
	std::filesystem::remove(file + ".new");
}
