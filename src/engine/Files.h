#pragma once

#include <optional>
#include <string>
#include <string_view>

// Where the game's files lie, and how they are read and written whole.

// What came with the game: its bundles. The folder "data" beside the program unless set. Never written to.
std::string ShippedFolder();
void SetShippedFolder(std::string folder);
// What the game keeps for this user: "fenro" below the user's data folder ($XDG_DATA_HOME) unless set. It is made when
// it is missing. Empty when there is no such place, or it cannot be made; the log says why.
std::string SavedFolder();
void SetSavedFolder(std::string folder);

// None when there is no such file, or it cannot be read.
std::optional<std::string> ReadFile(const std::string &path);
// Replaces the file; only its owner can read the new one. The old one stays whole until the new one is safely on the
// disk; true once it is.
bool WriteFile(const std::string &path, std::string_view content);
