#pragma once

#include "kit/BlockMap.h"

#include <string>
#include <string_view>
#include <vector>

// Functions that build and dig on a map of walls while the game runs. AddBlockToMap adds missing chunks by itself.
class BlockUtilities {
public:
	struct Plan {
		std::string mapName = "Demo Level";
		Vec3 tileScale{1};
		int chunkWidth = 5;
		int chunkHeight = 5;
		GrowthAxis growthAxis = GrowthAxis::Up;
	};
	static BlockMap &CreateBlockMap(const Plan &plan);

	// Returns a copy of a block, taken from the map's pool if one of the same kind waits there. Returns null for null.
	static Ref<Block> CopyBlock(BlockMap &map, const Ref<Block> &prefab);
	struct Placing {
		bool randomise = false;
		int variation = 0; // the variant that the block shows; 0 leaves the one that it has
		bool refreshUponAddition = true;
		bool addEmptyWhenNull = false;
	};
	// Puts a block into a cell in place of the old one. Null clears the cell, or with `addEmptyWhenNull` puts a
	// placeholder there.
	static void AddBlockToMap(BlockMap &map, Ref<Block> block, MapCell cell, const Placing &placing);
	static void RemoveBlockFromMap(BlockMap &map, const MapCell &cell, bool addEmptyBlock);
	// Returns a placeholder for a cell without a block, so that a touch can find the cell.
	static Ref<Block> GetEmptyBlock(BlockMap &map);

	static void SetBlockVariant(BlockMap &map, const MapCell &cell, int variation);
	// Updates the look of a block and of all blocks around it.
	static void RefreshBlock(BlockMap &map, const MapCell &cell);
	static void RefreshMap(BlockMap &map, bool randomise);

	// Returns the cells of a path between two others. Returns an empty list when there is no path, or when the two are
	// neighbours.
	static std::vector<MapCell> GetPath(
		const BlockMap &map, const MapCell &from, const MapCell &to, bool useDiagonals = false);

	// Returns the whole map as one line of text, for debugging: its dimensions, the names of its blocks, and each cell
	// with its block's number and variant.
	static std::string BlockmapToString(const BlockMap &map);
	// Logs a line from BlockmapToString piece by piece, as far as it can be read.
	static void StringToBlockMap(std::string_view text);
};
