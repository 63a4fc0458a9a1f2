#pragma once

#include <cmath>
#include <limits>

// Figures of a server may be senseless. A sum on them, worked out as decimals, ends at the largest and the
// smallest whole number that there is.
inline int BoundedInt(double sum)
{
	return int(std::fmax(std::numeric_limits<int>::min(), std::fmin(sum, std::numeric_limits<int>::max())));
}
