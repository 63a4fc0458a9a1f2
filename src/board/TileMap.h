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
	// Puts a block onto its cell of a map that has no such rules, such as a battle's map. Blocks that only mark a place
	// for the battle are not kept, and some buildings have no block of their own.
	static void CreateBlockAt(Object &map, const Land &land, Cell cell, int blockID);
	// Creates all blocks of such a map from its cells (DecodeStringToMapInfo): at once, or one row in each frame, the
	// last row first. `map` is then any component of the map's object.
	static void InitMap(Object &map, const LayerGrid &cells);
	static Routine InitMapAsync(Component &map, LayerGrid cells);
	// Returns the block of such a map at a place of the world, or null.
	static Ref<Object> GetBlockObjectByWorldPosition(const Object &map, const Land &land, Vec3 worldPos);
	// Removes a block's collider: nobody can touch it or run into it any more.
	static void RemoveBlockCollider(Object &block);
	// Shows on a block's model whether the player has picked the block up.
	static void SetEditState(const Object &block, bool bSelected);
	// Returns the type of a building, or -1 for an element that is no building.
	static int GetBlockType(int blockId);
};
