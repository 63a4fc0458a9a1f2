#pragma once

#include <string_view>
#include <vector>

// Groups of elements of which one is drawn by its weight: "601,602#30|603#70" gives 601 and 602 in 30 of 100 cases.
struct WeightedGroup {
	std::vector<int> elements;
	int weight = 0;
};
std::vector<WeightedGroup> ReadWeightedGroups(std::string_view text);
// Draws one of the groups. Returns an empty list when there is none.
std::vector<int> DrawGroup(const std::vector<WeightedGroup> &groups);
