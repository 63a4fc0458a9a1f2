#pragma once

#include "engine/PerRun.h"

#include <array>
#include <string>

// The rewards for a new level, on the home map and on the island, and for a step of an activity. They are given as soon
// as the experience is reached, wherever the player is; the window only shows them.
namespace levelRewards {
// Returns the rewards for a level as a list of awards.
std::string Of(int level, bool isMainGame);
// How many new levels, of the island and of the home map, no window has shown yet. A level can be reached while the map
// still loads, by work that has ended meanwhile, and the player may leave before its window opens.
inline PerRun<std::array<int, 2>> unseen; // by isMainGame
}
