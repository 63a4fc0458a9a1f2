#pragma once

#include "engine/PerRun.h"
#include "garden/OpenMap.h"

#include <array>
#include <limits>
#include <string>

// The limits of the content: nothing beyond them opens, whatever the player has. The server may send other limits.
struct MapLimits {
	// For each map, the level from which on there is no more land to open.
	inline static PerRun<std::array<int, eMM_Num>> s_LevelLock = std::array{25, 23, std::numeric_limits<int>::max()};
	static int LevelLock() { return (*s_LevelLock)[OpenMap::m_MapMode]; }
	inline static PerRun<int> s_ShopNum = 10; // shops that the player can build
	static void InitMapLockLevel(const std::string &levels);
};
