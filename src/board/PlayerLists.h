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
	// For a list that joins what is known here already with the server's answer: it is emptied when another player
	// signs in. Any other list is not saved before it has come, and is left alone while it still waits to be saved.
	void (*forget)() = nullptr;

	static std::span<const PlayerList> All();
};
