#pragma once

#include "kit/BlockMap.h"

#include <string>
#include <string_view>
#include <vector>

// Building and digging on a map of walls while the game runs. A cell that lies where nothing has been built yet gets
// its chunk by itself.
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

	// A copy of a block, or one of its kind that waits in the pool of the map. Null for null.
	static Ref<Block> CopyBlock(BlockMap &map, const Ref<Block> &prefab);
	struct Placing {
		bool randomise = false;
		int variation = 0; // above 0 it is shown whatever the block showed before
		bool refreshUponAddition = true;
		bool addEmptyWhenNull = false;
	};
	// Replaces the block that was there. Null clears the cell, or with addEmptyWhenNull puts an empty block there.
	static void AddBlockToMap(BlockMap &map, Ref<Block> block, MapCell cell, const Placing &placing);
	static void RemoveBlockFromMap(BlockMap &map, const MapCell &cell, bool addEmptyBlock);
	// Holds the place of a block that is not there, so that the cell can be found by a touch.
	static Ref<Block> GetEmptyBlock(BlockMap &map);

	static void SetBlockVariant(BlockMap &map, const MapCell &cell, int variation);
	// The block and all around it.
	static void RefreshBlock(BlockMap &map, const MapCell &cell);
	static void RefreshMap(BlockMap &map, bool randomise);

	// The cells between two others; none when no way leads there, or when they are neighbours.
	static std::vector<MapCell> GetPath(
		const BlockMap &map, const MapCell &from, const MapCell &to, bool useDiagonals = false);

	// The whole map as one line, for people who look for a fault: its measures, the names of its blocks, and each cell
	// with its block's number and variant. The second one writes such a line into the log, piece by piece, as far as it
	// can be read.
	static std::string BlockmapToString(const BlockMap &map);
	static void StringToBlockMap(std::string_view text);
};
