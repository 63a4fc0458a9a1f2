#pragma once

#include "engine/PerRun.h"
#include "garden/OpenMap.h"

#include <array>
#include <limits>
#include <string>

// How far the game has been built: beyond that nothing opens, whatever the player has. The server may say otherwise.
struct MapLimits {
	// The level from which on there is no more land to open yet, for each map; the server has its own.
	inline static PerRun<std::array<int, eMM_Num>> s_LevelLock = std::array{25, 23, std::numeric_limits<int>::max()};
	static int LevelLock() { return (*s_LevelLock)[OpenMap::m_MapMode]; }
	inline static PerRun<int> s_ShopNum = 10;
	static void InitMapLockLevel(const std::string &levels);
};
