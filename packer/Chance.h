#pragma once

#include <cstdint>
#include <numbers>
#include <string_view>
#include <vector>

namespace packer {

// All the way around, in radians.
inline constexpr float circle = 2 * std::numbers::pi_v<float>;

// Rounds down. std::floor is a function call when the compiler has to support older processors.
inline int Floor(float number)
{
	const int whole = int(number);
	return whole - (number < whole);
}

// Random numbers that are the same in each run, so that a picture or a ground never changes by itself.
class Dice {
public:
	explicit Dice(std::uint32_t seed) : mState(seed) {}
	// The text is the seed.
	explicit Dice(std::string_view text);
	// The place is the seed.
	Dice(int x, int y) : mState(std::uint32_t(x) * 73856093u ^ std::uint32_t(y) * 19349663u) {}

	// Returns a number from 0 to less than 1.
	float Part();
	float Between(float lowest, float highest) { return lowest + (highest - lowest) * Part(); }
	int Below(int count) { return int(Part() * count); }
	bool Happens(float chance) { return Part() < chance; }
	template <class T>
	const T &OneOf(const std::vector<T> &all)
	{
		return all[Below(int(all.size()))];
	}

private:
	std::uint32_t mState;
};

// Returns smooth noise from 0 to 1, with one bump a unit.
float Noise(float x, float y);
// Returns three layers of such noise in one, each twice as fine as the one before.
float CloudNoise(float x, float y);

}
