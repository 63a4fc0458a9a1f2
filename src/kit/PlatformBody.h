#pragma once

#include "engine/Math.h"

#include <functional>

// A body that runs, falls and jumps through a wall of cells, seen from the side. Measures are in cells: the middle of
// the first cell is at 0, 0, and y grows downwards.
class PlatformBody {
public:
	// Whether a cell is solid.
	using IsSolid = std::function<bool(int x, int y)>;

	Vec2 place{0};   // of its middle
	float speed = 4; // cells in a second

	bool Stands() const { return mStands; }
	// Jumps high enough to step onto something of this height. In the air nothing happens.
	void Jump(float height);
	// To the left at -1, to the right at 1.
	void Move(float seconds, float direction, const IsSolid &isSolid);

private:
	void Step(float seconds, float direction, const IsSolid &isSolid);

	float mRise = 0; // its vertical speed; below 0 it goes up
	bool mStands = false;
};
