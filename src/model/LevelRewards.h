#pragma once

#include "engine/PerRun.h"

#include <array>
#include <string>

// What comes with a new level, of the home map and of the island, and with a step of an activity. It is the player's in
// the moment in which the experience gets there, wherever he is then; the window only shows it.
namespace levelRewards {
std::string Of(int level, bool isMainGame);
// How many levels no window has shown yet, of the island and of the home map: work that has ended meanwhile counts
// while the map still loads, and the player may leave before the window's turn.
inline PerRun<std::array<int, 2>> unseen; // by isMainGame
}
