#pragma once

#include "garden/SaveSchedule.h"

#include <span>

namespace GSProto {
struct CSMessage;
struct stExternInfo;
}

// A list that is saved for the player himself, whichever map is open, such as the elements that he has found; and how
// the list gets to the server and back. BoardSession sends and loads all of them.
struct PlayerList {
	int kind; // SaveMapFlags
	GSProto::CSMessage (*save)();
	// Loads the list from the server's answer. Returns false when this device knows more, which then has to be saved.
	bool (*load)(const GSProto::stExternInfo &state);
	// Empties the list when another player signs in. Only lists that merge the server's answer with what this device
	// knows have this function. Any other list is not saved before that answer has come, and ignores the answer while
	// it still has to be saved itself.
	void (*forget)() = nullptr;

	static std::span<const PlayerList> All();
};
