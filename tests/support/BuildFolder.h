#pragma once

#include <filesystem>
#include <string>

// Where the game, its server and its data have been built: the test programs stand there, too.
inline std::string BuildFolder()
{
	return std::filesystem::read_symlink("/proc/self/exe").parent_path().string();
}
