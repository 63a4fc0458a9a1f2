#pragma once

#include <cstdint>
#include <vector>

// Random numbers for the game, on the main thread only. They differ in every run. A test sets the seed, and then the
// same play gives the same numbers on every machine.

// Returns a whole number from `first` up to, but not including, `end`. An empty range gives `first`.
int RandomInt(int first, int end);
// Returns a decimal number from `least` to `greatest`, both included. An empty range gives `least`.
float RandomFloat(float least, float greatest);

// Returns the same items in another order. All orders are equally likely.
template <class Item>
std::vector<Item> RandomSortList(const std::vector<Item> &items)
{
	std::vector<Item> sorted;
	for (const Item &item : items)
		sorted.insert(sorted.begin() + RandomInt(0, sorted.size() + 1), item);
	return sorted;
}

void SeedRandom(std::uint64_t seed);
