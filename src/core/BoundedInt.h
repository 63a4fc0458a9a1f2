#pragma once

#include <cmath>
#include <limits>

// Converts a sum to int, or to the nearest int when it is out of range. Numbers from a server may be senseless, so sums
// with them are computed as double.
inline int BoundedInt(double sum)
{
	return int(std::fmax(std::numeric_limits<int>::min(), std::fmin(sum, std::numeric_limits<int>::max())));
}
