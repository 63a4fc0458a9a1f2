#pragma once

#include <filesystem>
#include <sstream>
#include <string>

// Returns the folder in which the game, its server and its data have been built. The test programs stand there, too.
inline std::string BuildFolder()
{
	return std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
}

// Returns a path in quotes, as one word of a command.
inline std::string Quoted(const std::filesystem::path &path)
{
	return (std::ostringstream() << path).str();
}
