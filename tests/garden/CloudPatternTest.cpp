#include "garden/rules/CloudPattern.h"

#include <gtest/gtest.h>

#include <cmath>
#include <vector>

TEST(CloudPattern, WhatLooksOutOfTheCloudsStandsApartAndDiffersFromItsNeighbours)
{
	constexpr int Size = 40, Kinds = 5, Area = 2;
	Land land(Size, Size);
	for (int y = 0; y < Size; y++)
		for (int x = 0; x < Size; x++)
			land.Set({x, y}, {.area = Area});
	land.LockArea(Area);
	std::vector<std::pair<Cell, unsigned>> sights;
	for (int y = 0; y < Size; y++)
		for (int x = 0; x < Size; x++)
			if (const auto spot = CloudAt(land, {x, y}); spot && spot->isSight)
				sights.push_back({{x, y}, spot->choice % Kinds});
	EXPECT_GT(sights.size(), 50u);
	for (const auto &[cell, kind] : sights)
		for (const auto &[other, otherKind] : sights) {
			if (cell == other)
				continue;
			const double way = std::hypot(cell.x - other.x, cell.y - other.y);
			EXPECT_GT(way, 2) << cell.x << " " << cell.y;
			EXPECT_TRUE(way > 4 || kind != otherKind)
				<< cell.x << " " << cell.y << " and " << other.x << " " << other.y;
		}
}
