#pragma once

#include <cmath>

namespace packer {

// To the right, down, and towards whoever looks.
struct Direction {
	float x, y, z;

	Direction Whole() const
	{
		const float length = std::sqrt(x * x + y * y + z * z);
		return {x / length, y / length, z / length};
	}
};

// How much they agree; for whole ones from -1 to 1.
inline float operator*(Direction one, Direction other)
{
	return one.x * other.x + one.y * other.y + one.z * other.z;
}

}
