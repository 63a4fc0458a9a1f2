#pragma once

#include <filesystem>
#include <string>
#include <vector>

// Makes files from what content/ describes, to look at and to listen to without the game. `wanted` chooses what they
// show: it is a part of the name of a picture, a sound or their file.
namespace packer {

// Draws pictures side by side on the green of the board, so that somebody who changes them sees how they look together.
// Returns the names of things that reach the border of their picture: there they look cut off.
std::vector<std::string> WritePictureSheet(
	const std::filesystem::path &source, const std::string &wanted, const std::filesystem::path &png);

// Draws a map with everything on it, without clouds.
void WriteMapSheet(const std::filesystem::path &source, const std::string &map, const std::filesystem::path &png);

// Writes a WAV file for each sound, and an Ogg file for each piece of music.
void WriteSounds(const std::filesystem::path &source, const std::string &wanted, const std::filesystem::path &folder);

}
