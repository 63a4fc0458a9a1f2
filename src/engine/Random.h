#pragma once

#include <cstdint>
#include <vector>

// Chance in the game. It starts differently at every run; a test sets the seed, and then the same play gives the same
// draws on every machine. Main thread only.

// A whole number from first up to, not including, end. An empty range gives first.
int RandomInt(int first, int end);
// A decimal number from least to greatest, both included. An empty range gives least.
float RandomFloat(float least, float greatest);

// The same items in another order, each of which is as likely as any other.
template <class Item>
std::vector<Item> RandomSortList(const std::vector<Item> &items)
{
	std::vector<Item> sorted;
	for (const Item &item : items)
		sorted.insert(sorted.begin() + RandomInt(0, sorted.size() + 1), item);
	return sorted;
}

void SeedRandom(std::uint64_t seed);
