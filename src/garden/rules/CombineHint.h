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
// there, where two touch and a third is in reach. With 0 any combine will do.
std::optional<CombineHint> FindMoveTowards(const Board &board, int wanted, Cell place);
// The next move of somebody who wants to combine so many at once: one after the other comes to lie beside the others,
// and the last one on them. It goes on where most of a kind lie together already. Only of what leads to a wanted
// element, if there is one.
std::optional<CombineHint> FindGathering(const Board &board, int count, Cell place, int wanted = 0);
