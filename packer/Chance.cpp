#include "packer/Chance.h"

#include <cmath>

namespace packer {

Dice::Dice(std::string_view text) : mState(0x811c9dc5)
{
	for (unsigned char letter : text)
		mState = (mState ^ letter) * 0x01000193;
}

float Dice::Part()
{
	mState += 0x9e3779b9;
	std::uint32_t number = mState;
	number = (number ^ number >> 16) * 0x85ebca6b;
	number = (number ^ number >> 13) * 0xc2b2ae35;
	return ((number ^ number >> 16) >> 8) / float(1 << 24);
}

float Noise(float x, float y)
{
	const int left = Floor(x), top = Floor(y);
	auto at = [&](int column, int row) { return Dice(left + column, top + row).Part(); };
	auto soft = [](float part) { return part * part * (3 - 2 * part); };
	const float right = soft(x - left), down = soft(y - top);
	return (at(0, 0) * (1 - right) + at(1, 0) * right) * (1 - down) +
		   (at(0, 1) * (1 - right) + at(1, 1) * right) * down;
}

float CloudNoise(float x, float y)
{
	return Noise(x, y) * 0.55f + Noise(x * 2.03f + 17, y * 2.03f + 5) * 0.3f +
		   Noise(x * 4.1f + 3, y * 4.1f + 40) * 0.15f;
}

}
