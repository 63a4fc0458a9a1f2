#pragma once

#include <cmath>
#include <limits>

// A sum as an int, or the nearest int that there is. Numbers from a server may be senseless, so sums with them are
// computed as double.
inline int BoundedInt(double sum)
{
	return int(std::fmax(std::numeric_limits<int>::min(), std::fmin(sum, std::numeric_limits<int>::max())));
}
