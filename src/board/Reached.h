#pragma once

#include "engine/Handler.h"
#include "engine/PerRun.h"

// How far the player has come: his level on the map where he is, and the elements that he has found. Closed land, the
// market and the book of elements go by it.
namespace reached {
int Level(); // at least 1
// The level of a visited player, which decides how much of his land is open; 0 on the player's own maps.
inline PerRun<int> hostLevel;

// An element stands on the board. The first of its kind is a discovery: an award waits for it in the book of elements,
// and EVENT_MAP_FOUND_NEW_BLOCK tells of it.
void Find(int element);
inline Multicast<> onElementStands; // whether it is new or not

// The award for a discovery waits, or has been fetched.
void SetAward(int element, bool isWaiting);

// Whether land that asks for this element must wait for it. On the activity map it has to lie on the board.
bool IsMissing(int element);
}
