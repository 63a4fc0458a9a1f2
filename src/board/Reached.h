#pragma once

#include "engine/Handler.h"
#include "engine/PerRun.h"

// How far the player has come: his level on the current map, and the elements that he has found. Closed land, the
// market and the book of elements depend on it.
namespace reached {
int Level(); // at least 1
// The level of a visited player, which decides how much of his land is open; 0 on the player's own maps.
inline PerRun<int> hostLevel;

// To be called when an element comes onto the board. The first one of its kind is a discovery: an award waits for it in
// the book of elements, and EVENT_MAP_FOUND_NEW_BLOCK is raised.
void Find(int element);
inline Multicast<> onElementStands; // raised by Find for each element, new or not

// Sets whether the award for a discovery still waits for the player.
void SetAward(int element, bool isWaiting);

// Whether land that asks for this element must wait for it. On the activity map it has to lie on the board.
bool IsMissing(int element);
}
