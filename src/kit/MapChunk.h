#pragma once

#include "engine/Component.h"
#include "tilemap/Block.h"

#include <vector>

class BlockMap;

// A piece of a map of walls: the blocks of some columns and rows at one depth. A template may have chunks below the
// object of its map, each with its place and its blocks row by row.
class MapChunk : public Component {
public:
	// The place of this chunk among the chunks of the map.
	int GetX() const { return x; }
	int GetY() const { return y; }
	int GetDepth() const { return depth; }

	// Puts the chunk where its cells belong on the map.
	void Editor_Activate(BlockMap &map, int x, int y, int depth);
	// Gives the chunk its blocks, of which any may be null. Removes the picture and the collider that the chunk had as
	// long as it was empty. Works only once.
	void Editor_InitializeChunk(std::vector<Ref<Block>> pieces);
	bool Editor_IsInitialized() const { return !chunkPieces.empty(); }
	void BindAllBlocksToMap();

	// Returns the block at a column and row of the chunk. Returns null outside the chunk.
	Ref<Block> GetBlockAtChunkCoord(int x, int y) const;
	// Replaces the block at a column and row of the chunk. The old block leaves the map.
	void SetBlockAt(int x, int y, const Ref<Block> &block);

	void RefreshChunk();
	// Prepares the chunk for play, when the map is finished: hides placeholders, and turns all colliders into triggers,
	// except those of blocks with `retainCollider`.
	void CleanChunk();
	// Renumbers the chunk and its blocks, e.g. when the map has grown to the left or above.
	void SetCoordinates(int x, int y);

private:
	template <class Visit>
	void ForEachBlock(Visit visit) const;
	bool IsInside(int x, int y) const;
	void PlaceBlocks();
	void InitializeBlockPlacement(int x, int y, Block &block) const;

	std::vector<Ref<Block>> chunkPieces;
	int x = 0, y = 0, depth = 0;
	Ref<BlockMap> parentMap;

	DESCRIBED(MapChunk, Component)
};

// The dimensions of a map that was laid out with another tool. The game only keeps them, for those who go on working
// with that tool.
class MapGen : public Component {
public:
	int iRow = 0, iCol = 0;
	float fCellW = 0, fCellH = 0;

	DESCRIBED(MapGen, Component)
};
