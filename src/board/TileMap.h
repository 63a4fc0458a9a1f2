#pragma once

#include "engine/PerRun.h"
#include "tilemap/OrientedBlock.h"

#include <unordered_map>

// The grid of the board.
struct TileMap {
	// The template of every element, by its number. Filled when the board is set up.
	inline static PerRun<std::unordered_map<int, Ref<OrientedBlock>>> m_BlockSet;
};
