#pragma once

#include <string>

// The argument of EVENT_GLOBAL_CMD_LINK_PARAM.
struct EventArgs_LinkParamInfo {
	std::string mRoomID;
	std::string mRoomPW;
};

// A room of the battle modes, from a link outside the game.
struct URLParam {
	bool mNeed = false; // whether the room is in the chosen zone
	std::string mZoneID;
	std::string mRoomID;
	std::string mRoomPW;

	void Clear();
	// Reads a link, "zone&room" or "zone&room&password", and raises EVENT_GLOBAL_CMD_LINK_PARAM. Any other text only
	// clears the room.
	void Open(std::string_view link);
};
