#pragma once

#include <cmath>

namespace packer {

// A vector in space: to the right, down, and towards the viewer.
struct Direction {
	float x, y, z;

	// Returns the unit vector in this direction.
	Direction Whole() const
	{
		const float length = std::sqrt(x * x + y * y + z * z);
		return {x / length, y / length, z / length};
	}
};

// The dot product; from -1 to 1 for unit vectors.
inline float operator*(Direction one, Direction other)
{
	return one.x * other.x + one.y * other.y + one.z * other.z;
}

}
