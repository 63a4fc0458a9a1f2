#pragma once

#include "engine/Component.h"
#include "tilemap/Block.h"

#include <vector>

class BlockMap;

// A piece of a map of walls: the blocks of some columns and rows at one depth. A template may hold one below its map,
// with its place and its blocks row by row.
class MapChunk : public Component {
public:
	// Its place among the chunks.
	int GetX() const { return x; }
	int GetY() const { return y; }
	int GetDepth() const { return depth; }

	// Puts the chunk where its cells belong on the map.
	void Editor_Activate(BlockMap &map, int x, int y, int depth);
	// Gives the chunk its blocks, once; any of them may be null. What the chunk showed without blocks is removed.
	void Editor_InitializeChunk(std::vector<Ref<Block>> pieces);
	bool Editor_IsInitialized() const { return !chunkPieces.empty(); }
	void BindAllBlocksToMap();

	// The column and row within the chunk. Null outside.
	Ref<Block> GetBlockAtChunkCoord(int x, int y) const;
	// Takes the place of the block that was there, which leaves the map.
	void SetBlockAt(int x, int y, const Ref<Block> &block);

	void RefreshChunk();
	// For a map that is finished: hides placeholders, and leaves only blocks with retainCollider solid.
	void CleanChunk();
	// The map has become larger to the left or above.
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

// The measures of a map that was laid out with another tool, for whoever goes on working on it there.
class MapGen : public Component {
public:
	int iRow = 0, iCol = 0;
	float fCellW = 0, fCellH = 0;

	DESCRIBED(MapGen, Component)
};
