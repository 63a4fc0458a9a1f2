#pragma once

#include "engine/Ref.h"

#include <string_view>

class Grid;
class Object;

// How windows show what they give, a list of awards (see AwardList.h).
namespace rewardCells {
// A copy of a cell (the piece BagItem) for each thing, in place of what the grid showed before.
void Show(Grid &grid, const Ref<Object> &cell, std::string_view awards);
// Shows how counted awards fly from their cells to their counters. They have been added already.
void Fly(const Grid &grid, std::string_view awards);
}
