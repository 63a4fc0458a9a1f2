#pragma once

#include "engine/Math.h"

#include <vector>

// Places for things that stand together: in rows that make about a square around a point, the last one not always full.
struct QueueHelp {
	// The places run backwards: the last thing gets the lower left one.
	static std::vector<Vec3> CalculateArrangementPos(Vec3 centre, int count, float distance);
};
