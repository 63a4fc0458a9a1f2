#include "garden/WeightedGroups.h"

#include "core/NumberLists.h"
#include "engine/Random.h"
#include "engine/Text.h"

std::vector<WeightedGroup> ReadWeightedGroups(std::string_view text)
{
	std::vector<WeightedGroup> groups;
	for (const std::string &part : Split(text, '|')) {
		const std::vector<std::string> group = Split(part, '#');
		if (group.size() == 2)
			groups.push_back({Global::SplitToIntArray(group[0], ','), ReadInt(group[1])});
	}
	return groups;
}

std::vector<int> DrawGroup(const std::vector<WeightedGroup> &groups)
{
	int total = 0;
	for (const WeightedGroup &group : groups)
		total += group.weight;
	int drawn = RandomInt(0, total);
	for (const WeightedGroup &group : groups) {
		drawn -= group.weight;
		if (drawn < 0)
			return group.elements;
	}
	return {};
}
