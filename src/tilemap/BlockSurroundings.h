#pragma once

#include "engine/Component.h"
#include "tilemap/AssetPool.h"
#include "tilemap/BlockOrientation.h"

// A map of walls as its blocks see it: what one of them looks like follows from the blocks around. `src/kit` has the
// map itself.
class BlockSurroundings : public Component {
public:
	// What is filled around a cell. A block that acts as if it was empty sees it differently.
	virtual BlockNeighbours GetBlockStateFor(int x, int y, int depth, bool isEmpty) const = 0;

	// Blocks that leave the map, and come back to it.
	AssetPool pool{*this};

	DESCRIBED(BlockSurroundings, Component)
};
