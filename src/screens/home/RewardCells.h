#pragma once

#include "engine/Ref.h"

#include <string_view>

class Grid;
class Object;

// Shows a list of awards (see AwardList.h) in the cells of a window.
namespace rewardCells {
// Shows each award in a copy of a cell (the piece BagItem), in place of what the grid showed before.
void Show(Grid &grid, const Ref<Object> &cell, std::string_view awards);
// Shows how counted awards fly from their cells to their counters. They have been added already.
void Fly(const Grid &grid, std::string_view awards);
}
