#pragma once

#include "core/GameAsset.h"

#include <string_view>

// The data that is available before any bundle is open: the scenes, the logo and its texts, all sprites, behaviour
// trees. It lies in one archive, "Resources", in the folder of shipped files. Paths are case-sensitive:
// "CsvBin/Localization".
class Resources {
public:
	// Opens the archive. Returns false, and logs an error, when it is missing or damaged: the game cannot run without
	// it.
	static bool CanOpen();
	static bool Has(std::string_view path);
	// Returns an empty GameAsset when there is no such file. Everything is unpacked once and stays in memory for the
	// run.
	static GameAsset Load(std::string_view path);
};
