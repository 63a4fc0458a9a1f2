#pragma once

#include "core/GameAsset.h"

#include <string_view>

// The data that is there before any bundle is open: the scenes, the logo and its texts, all sprites, behaviour trees.
// It is one archive, "Resources", in the folder of shipped files. Paths keep their case: "CsvBin/Localization".
class Resources {
public:
	// False, and one line in the log, when the archive is missing or damaged: there is no game without it.
	static bool CanOpen();
	static bool Has(std::string_view path);
	// None when there is no such thing. Everything is unpacked once and kept for the run.
	static GameAsset Load(std::string_view path);
};
