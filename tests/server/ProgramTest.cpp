#include "engine/Files.h"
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

// Returns what a command writes, with its exit code in the last line.
static std::string OutputOf(const std::string &command)
{
	FILE *program = popen((command + " 2>&1; echo $?").c_str(), "r");
	std::string output;
	for (int c; (c = std::fgetc(program)) != EOF;)
		output += char(c);
	pclose(program);
	return output;
}

TEST(Program, TheServerNamesAnOptionThatItCannotFollow)
{
	const struct {
		const char *options, *fault;
	} tests[] = {{"--prot 22322", "there is no option --prot"}, {"--there", "there is no option --there"},
		{"--port", "--port needs a value"}, {"--port 99999", "no port 99999"}, {"--web-port -1", "no port -1"}};
	for (const auto &test : tests) {
		const std::string answer =
			OutputOf("timeout 10 " + Quoted(BuildFolder() + "/fenro-server") + " " + test.options);
		EXPECT_THAT(answer, testing::HasSubstr(test.fault));
		EXPECT_THAT(answer, testing::EndsWith("\n2\n"));
	}
}

TEST(Program, AfterACrashItsLogTellsTheCalls)
{
	const std::string gardens = testing::TempDir() + "crash" + std::to_string(getpid());
	const std::string log = Quoted(gardens + ".log");
	OutputOf(Quoted(BuildFolder() + "/fenro-server") + " --file " + Quoted(gardens) +
			 " & timeout 60 bash -c \"until grep -qs listens " + log + "; do sleep 0.05; done\"; kill -ABRT $!; wait");
	EXPECT_THAT(ReadFile(gardens + ".log").value_or(""), testing::ContainsRegex("crashed.*/fenro-server\\("));
	for (const char *ending : {"", "-wal", "-shm", ".last", ".port", ".log"})
		std::filesystem::remove(gardens + ending);
}

// The program itself, as a player starts it for the first time.
TEST(Program, ShowsTheHomeBoardAfterThreeHundredFastFrames)
{
	const std::filesystem::path folder = testing::TempDir() + "first_start" + std::to_string(getpid());
	std::filesystem::create_directories(folder);
	GameServer server({.dataFolder = BuildFolder() + "/data"});
	const std::string command = "XDG_DATA_HOME=" + Quoted(folder) +
								" FENRO_SERVER=http://127.0.0.1:" + std::to_string(server.WebPort()) + " " +
								Quoted(BuildFolder() + "/fenro") + " --headless --fast --frames 300 --screenshot " +
								Quoted(folder / "home.png");
	const std::string log = OutputOf(command);
	EXPECT_THAT(log, testing::EndsWith("\n0\n"));
	EXPECT_THAT(log, testing::HasSubstr("MainFromLogo"));
	EXPECT_THAT(ReadFile(folder / "fenro/game.log").value_or(""), testing::HasSubstr("MainFromLogo"));
	EXPECT_TRUE(std::filesystem::exists(folder / "home.png"));
	std::filesystem::remove_all(folder);
}
