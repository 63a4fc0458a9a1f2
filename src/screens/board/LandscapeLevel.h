#pragma once

#include <string>

// How far a landscape or a habitat has grown, as its windows say it.
struct LandscapeLevel {
	int level = 1;
	std::string points; // "12/40", or "Max"
	float share = 0;    // the part of the level's points that is reached
	std::string awards; // the awards of the next level

	// Returns the level of a block. `blockId` also contains the points that the block has gathered.
	static LandscapeLevel Of(int blockId);
};
