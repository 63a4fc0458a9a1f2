#pragma once

#include "garden/rules/Cell.h"

#include <optional>

class Board;

// How the tutorials show combining: which of some equal elements to drag, and where to. In the end they combine; none
// while they cannot.
struct CombineHint {
	Cell from, to;
};
std::optional<CombineHint> FindCombineHint(const Board &board, int element);
// The same for an element that stands for any other, and two of another kind that touch.
std::optional<CombineHint> FindUniversalHint(const Board &board, int universal, int partner);
// What somebody can do right now to get a wanted element: the combine nearest to a place, of any level that leads
// there, where two touch and a third is in reach.
std::optional<CombineHint> FindMoveTowards(const Board &board, int wanted, Cell place);
