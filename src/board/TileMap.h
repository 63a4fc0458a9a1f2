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
	// Puts a block onto its cell of a map without such rules, as battles have them. What only marks a place for the
	// battle does not stay, and some buildings have no block of their own.
	static void CreateBlockAt(Object &map, const Land &land, Cell cell, int blockID);
	// All blocks of such a map from its cells (DecodeStringToMapInfo): at once, or a row in each frame, the last one
	// first. The map is then the object of the component.
	static void InitMap(Object &map, const LayerGrid &cells);
	static Routine InitMapAsync(Component &map, LayerGrid cells);
	// The block of such a map at a place of the world; none where there is none.
	static Ref<Object> GetBlockObjectByWorldPosition(const Object &map, const Land &land, Vec3 worldPos);
	// It can no longer be touched, and nothing runs against it.
	static void RemoveBlockCollider(Object &block);
	// What stands on the block shows whether it has been picked up.
	static void SetEditState(const Object &block, bool bSelected);
	// The kind of building that an element is; -1 for all others.
	static int GetBlockType(int blockId);
};
