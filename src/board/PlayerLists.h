#pragma once

#include "garden/SaveSchedule.h"

#include <span>

namespace GSProto {
struct CSMessage;
struct stExternInfo;
}

// What is saved of the player himself, whichever map is open: a row for each list, with its way to the server and back.
// BoardSession carries them.
struct PlayerList {
	int kind; // SaveMapFlags
	GSProto::CSMessage (*save)();
	// Takes what the server has. False when more than that is known here, which then has to be saved.
	bool (*load)(const GSProto::stExternInfo &state);
	// Only for a list that merges the server's answer into what is known here: empties it when another player signs in.
	// Any other list is not saved before that answer has come, and ignores it while it still waits to be saved itself.
	void (*forget)() = nullptr;

	static std::span<const PlayerList> All();
};
