#include "server/GameServer.h"
#include "server/RunningNote.h"
#include "support/BuildFolder.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <unistd.h>

TEST(Program, OneServerKeepsAGardenAndIsFoundByIt)
{
	const std::string gardens = testing::TempDir() + "gardens" + std::to_string(getpid());
	EXPECT_EQ(RunningNote::Find(gardens), 0);
	{
		RunningNote note(gardens);
		EXPECT_EQ(RunningNote::Find(gardens), 0) << "it does not listen yet";
		note.Tell(4711);
		EXPECT_EQ(RunningNote::Find(gardens), 4711);
		EXPECT_THROW(RunningNote(gardens, {}), std::runtime_error);
		EXPECT_EQ(RunningNote::Find(gardens), 4711);
	}
	EXPECT_EQ(RunningNote::Find(gardens), 0) << "however it ended";
	std::filesystem::remove(gardens + ".port");
}

// The program itself, as a player starts it for the first time.
TEST(Program, ShowsTheHomeBoardAfterThreeHundredFastFrames)
{
	const std::filesystem::path folder = testing::TempDir() + "first_start" + std::to_string(getpid());
	std::filesystem::create_directories(folder);
	GameServer server({.dataFolder = BuildFolder() + "/data"});
	const std::string command = "XDG_DATA_HOME=" + folder.string() +
								" FENRO_SERVER=http://127.0.0.1:" + std::to_string(server.WebPort()) + " " +
								BuildFolder() + "/fenro --headless --fast --frames 300 --screenshot " +
								(folder / "home.png").string() + " 2>&1";
	FILE *program = popen(command.c_str(), "r");
	std::string log;
	for (int c; (c = std::fgetc(program)) != EOF;)
		log += char(c);
	EXPECT_EQ(pclose(program), 0) << log;
	EXPECT_THAT(log, testing::HasSubstr("MainFromLogo"));
	EXPECT_TRUE(std::filesystem::exists(folder / "home.png"));
	std::filesystem::remove_all(folder);
}
