#include "board/QueueHelp.h"

#include <algorithm>
#include <cmath>

std::vector<Vec3> QueueHelp::CalculateArrangementPos(Vec3 centre, int count, float distance)
{
	const int columns = std::ceil(std::sqrt(count));
	const int rows = columns ? (count + columns - 1) / columns : 0;
	std::vector<Vec3> places;
	for (int i = 0; i < count; i++) {
		const int row = i / columns;
		const int inRow = std::min(columns, count - row * columns);
		places.push_back(centre + distance * Vec3(i % columns - (inRow - 1) * 0.5f, row - (rows - 1) * 0.5f, 0));
	}
	std::ranges::reverse(places);
	return places;
}
