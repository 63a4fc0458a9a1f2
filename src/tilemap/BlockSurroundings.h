#pragma once

#include "engine/Component.h"
#include "tilemap/AssetPool.h"
#include "tilemap/BlockOrientation.h"

// A map of walls as its blocks see it: what one of them looks like follows from the blocks around. `src/kit` has the
// map itself.
class BlockSurroundings : public Component {
public:
	// Which cells around one are filled; those outside the map count as filled. For a block that acts as if it was
	// empty (isEmpty), it is the other way round: inside the map, the empty cells are true.
	virtual BlockNeighbours GetBlockStateFor(int x, int y, int depth, bool isEmpty) const = 0;

	// Blocks that leave the map, and come back to it.
	AssetPool pool{*this};

	DESCRIBED(BlockSurroundings, Component)
};
