#pragma once

#include "engine/Component.h"
#include "tilemap/AssetPool.h"
#include "tilemap/BlockOrientation.h"

// A map of walls as its blocks see it: what one of them looks like follows from the blocks around. `src/kit` has the
// map itself.
class BlockSurroundings : public Component {
public:
	// Returns which neighbours of a cell are filled; cells outside the map count as filled. For a block that acts as if
	// it was empty (isEmpty), the values of all cells inside the map are inverted.
	virtual BlockNeighbours GetBlockStateFor(int x, int y, int depth, bool isEmpty) const = 0;

	// Keeps blocks and their looks when they leave the map, so that they can be used again.
	AssetPool pool{*this};

	DESCRIBED(BlockSurroundings, Component)
};
