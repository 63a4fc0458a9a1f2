#include "engine/Files.h"
#include "engine/FormatError.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "server/GameServer.h"
#include "server/RunningNote.h"

#include <sys/stat.h>

#include <csignal>
#include <cstdio>
#include <string_view>

namespace {
constexpr const char *Help = "The game server that every player of Fenro has at home. It answers this machine only.\n"
							 "\n"
							 "  --port N      for the game (22322, or any free one)\n"
							 "  --web-port N  for the start-up document (22380, or any free one)\n"
							 "  --file FILE   what it keeps (garden.sqlite beside the game's preferences)\n"
							 "  --data DIR    the folder with the game's data\n"
							 "\n"
							 "To try what comes later:\n"
							 "  --days N      its clock runs N days ahead\n"
							 "  --level N     new players begin at this level, with what comes before it done\n"
							 "  --garden NAME new players begin on this map of the home's size (content/maps)\n"
							 "  --oldest V    clients before this version, such as 1.12.0, are told to update\n"
							 "\n"
							 "  --where       tells the web port of the server that keeps these gardens now\n"
							 "  --help\n";

GameServer::Settings ReadSettings(int count, char **words)
{
	GameServer::Settings settings{.dataFolder = ShippedFolder(), .file = "", .usualPort = 22322, .usualWebPort = 22380};
	for (int i = 1; i + 1 < count; i += 2) {
		std::string_view option = words[i], value = words[i + 1];
		if (option == "--port")
			settings.port = ReadInt(value);
		else if (option == "--web-port")
			settings.webPort = ReadInt(value);
		else if (option == "--file")
			settings.file = value;
		else if (option == "--data")
			settings.dataFolder = value;
		else if (option == "--oldest")
			settings.oldestClient = value;
		else if (option == "--days")
			settings.days = ReadInt(value);
		else if (option == "--level")
			settings.level = ReadInt(value);
		else if (option == "--garden")
			settings.garden = value;
		else
			throw FormatError("there is no option " + std::string(option) + "; see --help");
	}
	if (settings.file.empty()) {
		const std::string folder = SavedFolder(); // which says in the log why there is none
		if (folder.empty())
			throw std::runtime_error("there is no place for the gardens");
		settings.file = folder + "/garden.sqlite";
	}
	return settings;
}

// Whoever has started the server is gone, but another game may play here. One that has lost its connection comes back
// within seconds.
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

int TellWhere(int count, char **words)
{
	try {
		const int port = RunningNote::Find(ReadSettings(count, words).file);
		if (port)
			std::printf("%d\n", port);
		return port ? 0 : 1;
	} catch (const std::exception &) {
		return 1; // the server itself says what is wrong
	}
}
}

int main(int count, char **words)
{
	if (count % 2 == 0) { // an option without its value
		const std::string_view last = words[count - 1];
		if (last == "--where")
			return TellWhere(count, words);
		std::fputs(Help, stdout);
		return last == "--help" ? 0 : 2;
	}
	umask(077);                    // whoever can read an account's id is let in with it
	std::signal(SIGPIPE, SIG_IGN); // whoever read its log may go before it
	// Blocked before there is a second thread, so that this one can wait for them.
	sigset_t ends;
	sigemptyset(&ends);
	sigaddset(&ends, SIGINT);
	sigaddset(&ends, SIGTERM);
	sigaddset(&ends, SIGHUP);
	sigprocmask(SIG_BLOCK, &ends, nullptr);
	try {
		const GameServer::Settings settings = ReadSettings(count, words);
		RunningNote note(settings.file);
		GameServer server(settings);
		note.Tell(server.WebPort());
		LogInfo("the game server listens on port " + std::to_string(server.Port()));
		int signal;
		sigwait(&ends, &signal);
		if (signal == SIGHUP)
			WaitUntilUnused(server, ends);
	} catch (const std::exception &error) {
		LogError(std::string("the game server cannot run: ") + error.what());
		return 1;
	}
}
