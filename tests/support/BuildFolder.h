#pragma once

#include <filesystem>
#include <sstream>
#include <string>

// Where the game, its server and its data have been built: the test programs stand there, too.
inline std::string BuildFolder()
{
	return std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
}

// A path as one word of a command, also with blanks in it.
inline std::string Quoted(const std::filesystem::path &path)
{
	return (std::ostringstream() << path).str();
}
