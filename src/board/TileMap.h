#pragma once

#include "engine/Math.h"
#include "engine/PerRun.h"
#include "engine/Routine.h"
#include "garden/LayerText.h"
#include "garden/rules/Cell.h"
#include "tilemap/OrientedBlock.h"

class Land;

// The blocks that maps are made of. The player's board puts them down by rules of its own (TileMapEdit).
struct TileMap {
	// Puts a block onto its cell of a map without these rules, like that of a battle. Blocks that only mark a place for
	// the battle are not kept, and some buildings have no block of their own.
	static void CreateBlockAt(Object &map, const Land &land, Cell cell, int blockID);
	// All blocks of such a map from its cells (DecodeStringToMapInfo): at once, or one row a frame, the last one first.
	// `map` is then any component of the map's object.
	static void InitMap(Object &map, const LayerGrid &cells);
	static Routine InitMapAsync(Component &map, LayerGrid cells);
	// The block of such a map at a place of the world; null where there is none.
	static Ref<Object> GetBlockObjectByWorldPosition(const Object &map, const Land &land, Vec3 worldPos);
	// The block can no longer be touched or run into.
	static void RemoveBlockCollider(Object &block);
	// What stands on the block shows whether it has been picked up.
	static void SetEditState(const Object &block, bool bSelected);
	// The kind of building that an element is; -1 for all others.
	static int GetBlockType(int blockId);
};
