#include "engine/Random.h"

#include <random>

namespace {
std::mt19937_64 &Generator()
{
	static std::mt19937_64 generator(std::random_device{}());
	return generator;
}
}

// Not the standard's own distributions: they give different numbers from one library to the next.
int RandomInt(int first, int end)
{
	if (end <= first)
		return first;
	const std::uint64_t count = std::int64_t(end) - first;
	return int(first + std::int64_t(Generator()() % count));
}

float RandomFloat(float least, float greatest)
{
	if (!(least < greatest))
		return least;
	constexpr int bits = 53;
	const double share = double(Generator()() >> (64 - bits)) / double((std::uint64_t(1) << bits) - 1);
	return float(least + share * (double(greatest) - least));
}

void SeedRandom(std::uint64_t seed)
{
	Generator().seed(seed);
}
