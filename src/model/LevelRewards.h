#pragma once

#include "engine/PerRun.h"

#include <array>
#include <string>

// What comes with a new level, of the home map and of the island, and with a step of an activity. It is given as soon
// as the experience is reached, wherever the player is then; the window only shows it.
namespace levelRewards {
std::string Of(int level, bool isMainGame);
// How many new levels no window has shown yet, of the island and of the home map. A level can be reached while the map
// still loads, by work that has ended meanwhile, and the player may leave before it is the window's turn.
inline PerRun<std::array<int, 2>> unseen; // by isMainGame
}
