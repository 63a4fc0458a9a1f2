#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace GSProto {
struct GameAccount;
}

// What is decided when the server is started, mostly by options of the program (main.cpp). Answers find it in
// `request.data.settings`.
struct ServerSettings {
	std::string dataFolder;              // the game's packed data
	std::string file = ":memory:";       // where the server keeps everything; by default only while it runs
	int port = 0;                        // 0: the usual one if it is free, or else any other
	int webPort = 0;                     // the same, for the start-up document and the news
	int usualPort = 0, usualWebPort = 0; // 0: there is none
	std::function<std::int64_t()> clock; // milliseconds since 1970; the machine's, unless a test has one

	// The next three are for trying what comes later in the game.
	int days = 0;         // the server's clock runs this many days ahead
	int level = 1;        // the level at which new players begin
	std::string garden;   // the map on which new players begin; empty for the usual one
	int oldestClient = 0; // older clients are told to update; 1.11.0 is 1 << 16 | 11 << 8 | 0

	// Whether a sign-in with another service is real. Without this check, which only tests set, the server asks no
	// service: it lets in this machine's own user only, who stands in for the users of all services.
	std::function<bool(const GSProto::GameAccount &)> checkSignIn;
};
