#pragma once

#include <filesystem>
#include <string>

namespace packer {

// Draws all described pictures whose file or name holds the given text side by side on the green of the board, so that
// somebody who changes them sees how they look together.
void WriteContactSheet(
	const std::filesystem::path &source, const std::string &wanted, const std::filesystem::path &png);

// Draws a map with everything on it, without clouds.
void WriteMapSheet(const std::filesystem::path &source, const std::string &map, const std::filesystem::path &png);

}
