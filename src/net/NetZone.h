#pragma once

#include <string>

// A server region ("zone") where the game can be played. The login manager has the list, and measures which zone
// answers fastest.
struct NetZone {
	int mId = 0;
	std::string mName;
	std::string mServerIP; // the zone's router server, which names the game server
	int mPort = 0;
	int mDelay = -1; // milliseconds; -1 until measured
};
