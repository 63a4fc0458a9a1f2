#pragma once

#include "core/GameAsset.h"

#include <string_view>

// The data that is there before any bundle is open: the scenes, the logo and its texts, all sprites, behaviour trees.
// It is one archive, "Resources", in the folder of shipped files. Paths keep their case: "CsvBin/Localization".
class Resources {
public:
	// None when there is no such thing. Everything is unpacked once and kept for the run.
	static GameAsset Load(std::string_view path);
};
