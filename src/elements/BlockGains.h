#pragma once

#include "garden/BoardCounters.h"

#include <string>

class Object;

// Experience and gold that the player gets from a block. They fly up from where it stands.

// Adds to a counter, and shows how the gain flies there from a place of the board.
void GainProperty(ePropId counter, int gain, Vec3 place);
// Gives the experience and gold for a new block, which a combine, a job, a tap or a meal has made.
void AddExpOrGold(const Object &block);
// May offer the player one more element for diamonds when an element was made, or work on it is finished. "603#1000#20"
// offers element 603 in one of ten cases; its price stands in its own row.
void BuildFinishExtraAward(const std::string &award, Vec3 place);
// Gives the experience for a block that disappears or becomes another one.
void BlockDisappearGainExp(const Object &block);
// Gives the gold for a block that disappears. So far only merchants pay any (see RecyclingGetGold).
void BlockDisappearGainGold(const Object &block);
// Gives the gold for a block that a merchant buys. Its picture flies to the merchant's door, where the gold appears.
void RecyclingGetGold(const Object &block);
