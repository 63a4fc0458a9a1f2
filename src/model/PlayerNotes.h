#pragma once

#include <string>
#include <string_view>

// Small notes about the signed-in player that are saved on this device: what he has seen, when something was offered.
// Each zone has its own notes. Before the login, nothing is saved, and all notes are empty.
struct PlayerNotes {
	static void Set(std::string_view name, std::string_view value);
	static void Set(std::string_view name, int value);
	static std::string Get(std::string_view name);
	static int GetNumber(std::string_view name);
};
