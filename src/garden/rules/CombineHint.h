#pragma once

#include "garden/rules/Cell.h"

#include <optional>

class Board;

// How the tutorials show combining: which one of several equal elements to drag, and where to. It may take more than
// one such move until they combine. None when they cannot.
struct CombineHint {
	Cell from, to;
};
std::optional<CombineHint> FindCombineHint(const Board &board, int element);
// The same for a universal element, and two of another kind that touch.
std::optional<CombineHint> FindUniversalHint(const Board &board, int universal, int partner);
// What the player can do right now towards a wanted element: the nearest combine to a place, at any level that leads to
// it, where two elements touch and a third is in reach. With 0 any combine will do.
std::optional<CombineHint> FindMoveTowards(const Board &board, int wanted, Cell place);
// The next move towards combining `count` elements at once: each is laid beside the others, and the last one is dropped
// on them. It goes on where most of a kind lie together already. With `wanted`, only elements that lead to it count.
std::optional<CombineHint> FindGathering(const Board &board, int count, Cell place, int wanted = 0);
