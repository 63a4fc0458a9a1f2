#pragma once

#include "engine/Ref.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

class MapChunk;

// The chunks that lie over each other at one place of a map, one for each depth.
class ChunkSet {
public:
	// A depth that is taken keeps its chunk; the new one is refused with a line in the log.
	bool AddChunkAt(const Ref<MapChunk> &chunk, int depth);
	void RemoveChunkAt(int depth) { mChunks.erase(depth); }

	// Null where there is none. With returnClosest, a depth above all chunks finds the highest one, and a depth below
	// all of them the lowest. But chunks that all lie above depth 0 are not found from below, nor those below it from
	// above.
	Ref<MapChunk> GetChunkAt(int depth, bool returnClosest = false) const;
	const std::map<int, Ref<MapChunk>> &Chunks() const { return mChunks; }

	// Its chunks and their blocks follow.
	void SetCoordinates(int newX, int newY);

private:
	int x = 0, y = 0;
	std::map<int, Ref<MapChunk>> mChunks;
};

// The ground plan of a map of walls: a grid of chunk sets that becomes larger as it is built on, to all sides.
class ExpandingMap {
public:
	int currentWidth = 0;
	int currentHeight = 0;

	// Null where nothing has been built, and outside.
	ChunkSet *GetNodeAt(int x, int y) const;
	// A place beyond the edge makes the grid larger. Beyond the left or upper edge all that is there moves to higher
	// numbers, and the new one stands in the first column or row.
	ChunkSet &AddNodeAt(std::unique_ptr<ChunkSet> node, int x, int y);

	std::string ToString() const;

private:
	void Expand(int left, int above, int width, int height);

	std::vector<std::unique_ptr<ChunkSet>> map; // row by row
};
