#include "engine/Files.h"
#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/LogFile.h"
#include "engine/Text.h"
#include "server/GameServer.h"
#include "server/RunningNote.h"

#include <sys/stat.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <functional>
#include <string>
#include <vector>

namespace {
using Reader = std::function<void(const std::string &)>;

Reader Text(std::string &field)
{
	return [&](const std::string &value) { field = value; };
}

Reader Number(int &field)
{
	return [&](const std::string &value) { field = ReadInt(value); };
}

Reader Port(int &field)
{
	return [&](const std::string &value) {
		constexpr int last = 65535;
		field = ReadInt(value);
		if (field < 0 || field > last)
			throw FormatError("there is no port " + value + ", only 0 to " + std::to_string(last));
	};
}

// Reads a version, such as 1.11.0, as the number that clients send for theirs.
Reader Version(int &field)
{
	return [&](const std::string &value) {
		const std::vector<std::string> numbers = Split(value, '.');
		if (numbers.size() < 3)
			throw FormatError(value + " is no version such as 1.11.0");
		field = ReadInt(numbers[0]) << 16 | ReadInt(numbers[1]) << 8 | (ReadInt(numbers[2]) & 0xFF);
	};
}

struct Option {
	std::string name, value, about;
	Reader read;
};

std::vector<Option> OptionsFor(ServerSettings &settings)
{
	return {
		{"--port", "N", "for the game (22322, or any free one)", Port(settings.port)},
		{"--web-port", "N", "for the start-up document (22380, or any free one)", Port(settings.webPort)},
		{"--file", "FILE", "what it keeps (garden.sqlite beside the game's preferences)", Text(settings.file)},
		{"--data", "DIR", "the folder with the game's data", Text(settings.dataFolder)},
		// The next three are for trying what comes later in the game.
		{"--days", "N", "its clock runs N days ahead", Number(settings.days)},
		{"--level", "N", "new players begin at this level, with what comes before it done", Number(settings.level)},
		{"--garden", "NAME", "new players begin on this map of the home's size (content/maps)", Text(settings.garden)},
		{"--oldest", "V", "clients before this version, such as 1.12.0, are told to update",
			Version(settings.oldestClient)},
	};
}

void ShowHelp()
{
	std::puts("The game server that every player of Fenro has at home. It answers this machine only.\n");
	ServerSettings usual;
	for (const Option &option : OptionsFor(usual))
		std::printf("  %-13s %s\n", (option.name + " " + option.value).c_str(), option.about.c_str());
	std::puts("\n  --where       tells the web port of the server that keeps these gardens now\n  --help");
}

// Reads the options from the command line. Throws a FormatError that names what is wrong.
ServerSettings ReadSettings(const std::vector<std::string> &words)
{
	ServerSettings settings{.dataFolder = ShippedFolder(), .file = "", .usualPort = 22322, .usualWebPort = 22380};
	const std::vector<Option> options = OptionsFor(settings);
	for (auto word = words.begin(); word != words.end(); ++word) {
		const auto option = std::ranges::find(options, *word, &Option::name);
		if (option == options.end())
			throw FormatError("there is no option " + *word);
		if (++word == words.end())
			throw FormatError(option->name + " needs a value");
		option->read(*word);
	}
	if (settings.file.empty()) {
		const std::string folder = SavedFolder(); // logs the reason when there is none
		if (folder.empty())
			throw std::runtime_error("there is no place for the gardens");
		settings.file = folder + "/garden.sqlite";
	}
	return settings;
}

// Keeps the server running while other games play on it, and some seconds longer: a game that has lost its connection
// comes back within that time.
void WaitUntilUnused(const GameServer &server, const sigset_t &ends)
{
	constexpr int secondsOfPatience = 5;
	const timespec second{1, 0};
	for (int unused = 0; server.IsUsed() || (unused > 0 && unused < secondsOfPatience);) {
		const int signal = sigtimedwait(&ends, nullptr, &second);
		if (signal == SIGINT || signal == SIGTERM)
			return;
		unused = server.IsUsed() ? 0 : unused + 1;
	}
}

int TellWhere(const ServerSettings &settings)
{
	const int port = RunningNote::Find(settings.file);
	if (port)
		std::printf("%d\n", port);
	return port ? 0 : 1;
}

int Serve(const ServerSettings &settings)
{
	std::signal(SIGPIPE, SIG_IGN); // the program that reads the log may end before the server
	// Blocked before other threads start, which inherit this: so the signals wait until this thread takes them.
	sigset_t ends;
	sigemptyset(&ends);
	sigaddset(&ends, SIGINT);
	sigaddset(&ends, SIGTERM);
	sigaddset(&ends, SIGHUP);
	sigprocmask(SIG_BLOCK, &ends, nullptr);
	RunningNote note(settings.file);
	KeepLog(settings.file + ".log");
	GameServer server(settings);
	note.Tell(server.WebPort());
	LogInfo("the game server listens on port " + std::to_string(server.Port()));
	int signal;
	sigwait(&ends, &signal);
	if (signal == SIGHUP)
		WaitUntilUnused(server, ends);
	return 0;
}
}

int main(int count, char **arguments)
{
	umask(077); // whoever can read an account's id is let in with it
	std::vector<std::string> words(arguments + 1, arguments + count);
	if (std::ranges::count(words, "--help") > 0) {
		ShowHelp();
		return 0;
	}
	try {
		const bool isWhere = std::erase(words, "--where") > 0;
		const ServerSettings settings = ReadSettings(words);
		return isWhere ? TellWhere(settings) : Serve(settings);
	} catch (const FormatError &error) {
		std::fprintf(stderr, "fenro-server: %s; see fenro-server --help\n", error.what());
		return 2;
	} catch (const std::exception &error) {
		LogError(std::string("the game server cannot run: ") + error.what());
		return 1;
	}
}
