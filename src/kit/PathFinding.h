#pragma once

#include "kit/MapCell.h"

#include <chrono>
#include <optional>
#include <vector>

// What a search for a way asks of a map.
class IPathMap {
public:
	virtual ~IPathMap() = default;
	virtual int GetMapWidth() const = 0;
	virtual int GetMapHeight() const = 0;
	// With pathOverAllBlocks, cells with a block are walkable, too.
	virtual bool IsWalkable(int x, int y, int z, bool pathOverAllBlocks) const = 0;
};

// Finds a way over a map. It always goes on from the cell that lies nearest to the goal, so it is quick, and the way is
// good but not always the shortest.
class PathFinding {
public:
	struct Manner {
		bool allowDiagonals = false;
		bool pathOverAllBlocks = false;
		int randomisationAmount = 0; // cells seem farther away by a random number below this, so ways differ
		std::chrono::milliseconds acceptablePathingTime{100};
	};

	// The cells between the start and the goal, both left out. The goal itself need not be walkable. None when no way
	// leads there. A search that takes too long is logged, and gives the way to the best cell so far.
	static std::optional<std::vector<MapCell>> GetPath(
		const MapCell &from, const MapCell &to, const IPathMap &map, const Manner &manner);
};
