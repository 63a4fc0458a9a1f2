#pragma once

#include "engine/Math.h"

#include <vector>

// Finds places for several things that stand together around a point: in rows, about as many as there are columns. The
// last row may be shorter.
struct QueueHelp {
	// The positions are in reverse order: the last thing gets the lower left one.
	static std::vector<Vec3> CalculateArrangementPos(Vec3 centre, int count, float distance);
};
