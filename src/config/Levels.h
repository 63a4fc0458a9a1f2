#pragma once

#include "records/qv_progress.h"

#include <vector>

// The rows of the table "Exp", level 1 first. Each says how much experience its level takes until the next one begins;
// the home map and the islands have a column each.
using LevelRows = std::vector<RecordRef<QVGame::ExpItem>>;

// The level of the home map from which on the game offers the presents of the first days. The server does not open the
// calendar while one of them is due.
constexpr int LevelOfLoginReward = 5;

// Returns the level that a player has reached with this much experience in total.
inline int LevelOf(const LevelRows &levels, int total, int QVGame::ExpItem::*needed)
{
	std::int64_t sum = 0;
	for (const auto &level : levels) {
		sum += (*level).*needed;
		if (sum > total)
			return level->mID;
	}
	return levels.empty() ? 0 : levels.back()->mID;
}
