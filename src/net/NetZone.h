#pragma once

#include <string>

// One of the places in the world where the game can be played: the login manager has the list and measures which one
// answers fastest.
struct NetZone {
	int mId = 0;
	std::string mName;
	std::string mServerIP; // of the zone's router server, which names the game server
	int mPort = 0;
	int mDelay = -1; // milliseconds; -1 until measured
};
