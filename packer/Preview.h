#pragma once

#include <filesystem>
#include <string>
#include <vector>

// What content/ describes, to look at and to listen to without the game. `wanted` chooses: it is a part of the name of
// a picture, a sound or their file.
namespace packer {

// Pictures side by side on the green of the board, so that somebody who changes them sees how they look together.
// Returns the names of things that reach the border of their picture: there they look cut off.
std::vector<std::string> WritePictureSheet(
	const std::filesystem::path &source, const std::string &wanted, const std::filesystem::path &png);

// A map with everything on it, without clouds.
void WriteMapSheet(const std::filesystem::path &source, const std::string &map, const std::filesystem::path &png);

// A WAV file for each sound, an Ogg file for each piece of music.
void WriteSounds(const std::filesystem::path &source, const std::string &wanted, const std::filesystem::path &folder);

}
