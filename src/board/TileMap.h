#pragma once

#include "board/rules/Cell.h"
#include "engine/PerRun.h"
#include "tilemap/OrientedBlock.h"

#include <unordered_map>

class Land;

// The blocks that maps are made of. The player's board puts them down by rules of its own (TileMapEdit).
struct TileMap {
	// The template of every element, by its number. Filled when the board is set up.
	inline static PerRun<std::unordered_map<int, Ref<OrientedBlock>>> m_BlockSet;

	// Puts a block onto its cell of a map without such rules, as battles have them. What only marks a place for the
	// battle does not stay, and some buildings have no block of their own.
	static void CreateBlockAt(Object &map, const Land &land, Cell cell, int blockID);
};
