#pragma once

#include "garden/BoardCounters.h"

#include <string>

class Object;

// Experience and gold that the player gets from a block. They fly up from where it stands.

// A counter of the board grows by something that has happened at a place of it.
void GainProperty(ePropId counter, int gain, Vec3 place);
// For a new block, which a combine, a work, a tap or a meal has made.
void AddExpOrGold(const Object &block);
// Some elements bring something more when they are made, or when work on them is finished: "603#1000#20" is element 603
// in one of ten cases, offered for diamonds. What it costs stands in the row of that element.
void BuildFinishExtraAward(const std::string &award, Vec3 place);
// When the block goes or becomes another one. So far only merchants give gold for that, see below.
void BlockDisappearGainExp(const Object &block);
void BlockDisappearGainGold(const Object &block);
// When a merchant takes it: its picture flies to the merchant's door, where the gold shows.
void RecyclingGetGold(const Object &block);
