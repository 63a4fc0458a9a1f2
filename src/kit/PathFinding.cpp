#include "kit/PathFinding.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Text.h"

#include <algorithm>
#include <cmath>
#include <queue>

namespace {
using Clock = std::chrono::steady_clock;

struct PathNode {
	MapCell cell;
	int cameFrom; // the index of the node before this one on the path; -1 for the start
};

// The distance from a cell to the goal, and the index of its node. Of equal distances, the node that was found first is
// taken first.
using Open = std::pair<float, int>;

class Search {
public:
	Search(const MapCell &from, const MapCell &to, const IPathMap &map, const PathFinding::Manner &manner)
		: mTo(to), mMap(map), mManner(manner), mIsKnown(std::size_t(map.GetMapWidth()) * map.GetMapHeight())
	{
		Add(from, -1);
	}

	std::optional<std::vector<MapCell>> Run()
	{
		const Clock::time_point begun = Clock::now();
		while (!mOpen.empty()) {
			const int current = mOpen.top().second;
			mOpen.pop();
			if (Expand(current))
				return WayTo(current);
			const auto taken = std::chrono::duration_cast<std::chrono::milliseconds>(Clock::now() - begun);
			if (taken >= mManner.acceptablePathingTime && !mOpen.empty()) {
				LogWarning(
					Format("Pathing from: {0},{1} to {2},{3} took {4}ms.\nTotal open: {5} Total closed: {6} exceeded "
						   "acceptable pathing time.",
						mNodes[0].cell.x, mNodes[0].cell.y, mTo.x, mTo.y, taken.count(), mOpen.size(),
						mNodes.size() - mOpen.size()));
				return WayTo(mOpen.top().second);
			}
		}
		return {};
	}

private:
	// Adds the walkable neighbours of a cell to the search. Returns true when one of its neighbours is the goal.
	bool Expand(int current)
	{
		const MapCell middle = mNodes[current].cell;
		for (int x = middle.x - 1; x <= middle.x + 1; x++)
			for (int y = middle.y - 1; y <= middle.y + 1; y++) {
				if (!mManner.allowDiagonals && x != middle.x && y != middle.y)
					continue;
				if (x == mTo.x && y == mTo.y)
					return true;
				if (x < 0 || y < 0 || x >= mMap.GetMapWidth() || y >= mMap.GetMapHeight() || mIsKnown[PlaceOf(x, y)])
					continue;
				if (mMap.IsWalkable(x, y, middle.depth, mManner.pathOverAllBlocks))
					Add({x, y, middle.depth}, current);
			}
		return false;
	}

	void Add(const MapCell &cell, int cameFrom)
	{
		mIsKnown[PlaceOf(cell.x, cell.y)] = true;
		const float distance = std::hypot(mTo.x - cell.x, mTo.y - cell.y);
		mOpen.emplace(distance + RandomInt(0, mManner.randomisationAmount), mNodes.size());
		mNodes.push_back({cell, cameFrom});
	}

	std::vector<MapCell> WayTo(int node) const
	{
		std::vector<MapCell> way;
		for (; mNodes[node].cameFrom >= 0; node = mNodes[node].cameFrom)
			way.push_back(mNodes[node].cell);
		std::ranges::reverse(way);
		return way;
	}

	std::size_t PlaceOf(int x, int y) const { return x + std::size_t(y) * mMap.GetMapWidth(); }

	const MapCell mTo;
	const IPathMap &mMap;
	const PathFinding::Manner &mManner;
	std::vector<bool> mIsKnown;
	std::vector<PathNode> mNodes;
	std::priority_queue<Open, std::vector<Open>, std::greater<>> mOpen;
};
}

std::optional<std::vector<MapCell>> PathFinding::GetPath(
	const MapCell &from, const MapCell &to, const IPathMap &map, const Manner &manner)
{
	for (const MapCell &end : {from, to})
		if (end.x < 0 || end.y < 0 || end.x >= map.GetMapWidth() || end.y >= map.GetMapHeight())
			return {};
	return Search(from, to, map, manner).Run();
}
