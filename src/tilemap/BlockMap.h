#pragma once

#include "engine/Component.h"
#include "tilemap/BlockOrientation.h"

// A map of walls: what a block on it looks like follows from the blocks around.
class BlockMap : public Component {
public:
	// What is filled around a cell. A block that acts as if it was empty sees it differently.
	virtual BlockNeighbours GetBlockStateFor(int x, int y, int depth, bool isEmpty) const = 0;

	DESCRIBED(BlockMap, Component)
};
