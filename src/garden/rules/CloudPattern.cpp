#include "garden/rules/CloudPattern.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int Deepest = 5;
constexpr int SightEvery = 3; // cells, in each direction
constexpr float SightDistance = 2.1f;

int DepthAt(const Land &land, Cell cell)
{
	if (land.IsUnlocked(cell))
		return 0;
	int nearest = Deepest;
	for (int y = -Deepest; y <= Deepest; y++) {
		for (int x = -Deepest; x <= Deepest; x++) {
			const Cell other{cell.x + x, cell.y + y};
			if (land.IsUnlocked(other) && land.IsUsable(other))
				nearest = std::min(nearest, int(std::lround(std::hypot(x, y))));
		}
	}
	return nearest;
}

// Random numbers that are always the same for a place.
class PlaceDice {
public:
	PlaceDice(int x, int y) : mState(unsigned(x) * 73856093u ^ unsigned(y) * 19349663u) {}

	unsigned Throw()
	{
		mState += 0x9e3779b9;
		unsigned number = (mState ^ mState >> 16) * 0x85ebca6b;
		number = (number ^ number >> 13) * 0xc2b2ae35;
		return number ^ number >> 16;
	}
	// A random number from -most to most.
	float Around(float most) { return most * (float(Throw() % 2001) / 1000 - 1); }

private:
	unsigned mState;
};

// The one cell in a block of cells where something may peep out.
Cell SightOf(int blockX, int blockY)
{
	PlaceDice dice(blockX, blockY);
	const int x = int(dice.Throw() % SightEvery), y = int(dice.Throw() % SightEvery);
	return {blockX * SightEvery + x, blockY * SightEvery + y};
}

// Whether something may peep out of the clouds on this cell. Where two such cells lie close together, the later one
// does not count.
bool IsSight(Cell cell)
{
	const int x = cell.x / SightEvery, y = cell.y / SightEvery;
	const auto isNear = [cell](Cell other) { return std::hypot(cell.x - other.x, cell.y - other.y) < SightDistance; };
	return cell == SightOf(x, y) && !isNear(SightOf(x - 1, y)) && !isNear(SightOf(x - 1, y - 1)) &&
		   !isNear(SightOf(x, y - 1)) && !isNear(SightOf(x + 1, y - 1));
}

}

std::optional<CloudSpot> CloudAt(const Land &land, Cell cell)
{
	PlaceDice dice(cell.x, cell.y);
	CloudSpot spot{.depth = DepthAt(land, cell), .choice = dice.Throw()};
	// Unlocked land has clouds only where it is sick: one on each cell, which disappears when that cell is healed.
	if (spot.depth == 0) {
		spot.size = 0.98f + dice.Around(0.12f);
		spot.right = dice.Around(0.14f);
		spot.up = dice.Around(0.1f);
		return spot;
	}
	spot.isSight = spot.depth >= 2 && IsSight(cell);
	if (spot.isSight) // five in turn, so that neighbours differ in each direction
		spot.choice = unsigned(cell.x / SightEvery + cell.y / SightEvery * 2);
	if (spot.depth >= 3 && !spot.isSight && (cell.x + cell.y) % 2)
		return {};
	if (spot.isSight)
		spot.size = 1.25f;
	else if (spot.depth == 1)
		spot.size = 0.95f + dice.Around(0.3f);
	else if (spot.depth == 2)
		spot.size = 1.12f + dice.Around(0.14f);
	else
		spot.size = 1.5f + dice.Around(0.12f);
	spot.right = dice.Around(spot.isSight ? 0.1f : spot.depth == 1 ? 0.2f : 0.28f);
	spot.up = dice.Around(0.2f);
	return spot;
}
