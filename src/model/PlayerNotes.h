#pragma once

#include <string>
#include <string_view>

// Small things that this device remembers of the player who is signed in: what he has seen, when something was offered.
// Each zone has its own. Before the login none are kept, and all are empty.
struct PlayerNotes {
	static void Set(std::string_view name, std::string_view value);
	static void Set(std::string_view name, int value);
	static std::string Get(std::string_view name);
	static int GetNumber(std::string_view name);
};
