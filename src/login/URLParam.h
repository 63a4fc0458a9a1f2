#pragma once

#include <string>

// What EVENT_GLOBAL_CMD_LINK_PARAM carries.
struct EventArgs_LinkParamInfo {
	std::string mRoomID;
	std::string mRoomPW;
};

// A room of the battle modes that a link from outside has asked for.
struct URLParam {
	bool mNeed = false; // it lies in the zone that the player has chosen
	std::string mZoneID;
	std::string mRoomID;
	std::string mRoomPW;

	void Clear();
	// Reads "zone&room" or "zone&room&password", and tells of the room. Anything else is no link.
	void Open(std::string_view link);
};
