#pragma once

#include "engine/Math.h"

#include <functional>

// A body that runs, falls and jumps through a wall of cells, seen from the side. Distances are in cells: the middle of
// the first cell is at 0, 0, and y grows downwards.
class PlatformBody {
public:
	// Whether a cell is solid.
	using IsSolid = std::function<bool(int x, int y)>;

	Vec2 place{0};   // the centre of the body
	float speed = 4; // cells in a second

	bool Stands() const { return mStands; }
	// Jumps high enough to step onto something of this height. In the air nothing happens.
	void Jump(float height);
	// Moves the body for some seconds: to the left with a direction of -1, to the right with 1.
	void Move(float seconds, float direction, const IsSolid &isSolid);

private:
	void Step(float seconds, float direction, const IsSolid &isSolid);

	float mRise = 0; // the vertical speed; below 0 the body goes up
	bool mStands = false;
};
