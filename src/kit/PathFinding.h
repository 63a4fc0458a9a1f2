#pragma once

#include "kit/MapCell.h"

#include <chrono>
#include <optional>
#include <vector>

// The interface through which PathFinding reads a map.
class IPathMap {
public:
	virtual ~IPathMap() = default;
	virtual int GetMapWidth() const = 0;
	virtual int GetMapHeight() const = 0;
	// With pathOverAllBlocks, cells with a block are walkable, too.
	virtual bool IsWalkable(int x, int y, int z, bool pathOverAllBlocks) const = 0;
};

// Finds a path over a map by a greedy best-first search: it always goes on from the cell nearest to the goal. This is
// quick, but the path is not always the shortest.
class PathFinding {
public:
	struct Manner {
		bool allowDiagonals = false;
		bool pathOverAllBlocks = false;
		int randomisationAmount = 0; // cells seem farther away by a random number below this, so paths differ
		std::chrono::milliseconds acceptablePathingTime{100};
	};

	// Returns the cells between the start and the goal, without these two. The goal need not be walkable. Returns
	// nullopt when there is no path. A search that takes too long is logged, and returns the path to the best cell so
	// far.
	static std::optional<std::vector<MapCell>> GetPath(
		const MapCell &from, const MapCell &to, const IPathMap &map, const Manner &manner);
};
