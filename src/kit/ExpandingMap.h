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
	// Adds a chunk at this depth. Refuses it, and logs a warning, when the depth is taken.
	bool AddChunkAt(const Ref<MapChunk> &chunk, int depth);
	void RemoveChunkAt(int depth) { mChunks.erase(depth); }

	// Returns the chunk at a depth, or null when there is none. With `returnClosest`, a depth above all chunks gives
	// the highest one, and a depth below all chunks the lowest; except that chunks which all lie above depth 0 are not
	// found from below, nor chunks which all lie below 0 from above.
	Ref<MapChunk> GetChunkAt(int depth, bool returnClosest = false) const;
	const std::map<int, Ref<MapChunk>> &Chunks() const { return mChunks; }

	// Sets the place of the set on the map. Its chunks and their blocks get new coordinates, too.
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

	// Returns null outside the grid, and where nothing has been built.
	ChunkSet *GetNodeAt(int x, int y) const;
	// Puts a chunk set into the grid. A place beyond the edge makes the grid larger. Beyond the left or upper edge
	// (below 0), all other sets move to higher numbers, and the new one gets column or row 0.
	ChunkSet &AddNodeAt(std::unique_ptr<ChunkSet> node, int x, int y);

	std::string ToString() const;

private:
	void Expand(int left, int above, int width, int height);

	std::vector<std::unique_ptr<ChunkSet>> map; // row by row
};
