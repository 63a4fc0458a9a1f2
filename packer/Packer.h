#pragma once

#include <filesystem>

namespace packer {

// Makes the game's data from its sources: pictures and sounds are drawn and played from their descriptions, tables
// encoded, templates checked. What has not changed since the last time is taken from there. Throws SourceError with
// the file, the line and what is wrong.
void Pack(const std::filesystem::path &source, const std::filesystem::path &output);

}
