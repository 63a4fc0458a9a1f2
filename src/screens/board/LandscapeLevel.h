#pragma once

#include <string>

// How far a landscape or a habitat has grown, as its windows say it.
struct LandscapeLevel {
	int level = 1;
	std::string points; // "12/40", or "Max"
	float share = 0;    // of the points that the level takes
	std::string awards; // that come with the next level

	// `blockId` includes the points.
	static LandscapeLevel Of(int blockId);
};
