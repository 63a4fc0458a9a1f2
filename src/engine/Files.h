#pragma once

#include <optional>
#include <string>
#include <string_view>

// Where the game's files lie, and how they are read and written whole.

// Returns the folder with the bundles that came with the game: "data" beside the program, unless it was set. The game
// never writes there.
std::string ShippedFolder();
void SetShippedFolder(std::string folder);
// Returns the folder for what the game keeps for this user: "fenro" in the user's data folder ($XDG_DATA_HOME), unless
// it was set. Makes the folder when it is missing. Returns an empty text, and logs why, when that fails.
std::string SavedFolder();
void SetSavedFolder(std::string folder);

// Returns nothing when the file does not exist or cannot be read.
std::optional<std::string> ReadFile(const std::string &path);
// Replaces a file by a new one that only its owner can read. The old one stays whole until the new one is safely on the
// disk. Returns whether the new one is there.
bool WriteFile(const std::string &path, std::string_view content);
