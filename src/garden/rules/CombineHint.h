#pragma once

#include "garden/rules/Cell.h"

#include <optional>

class Board;

// A move that the game shows to the player: which element to drag, and where to.
struct CombineHint {
	Cell from, to;
};
// Finds the next move towards combining equal elements; it may take several moves until they combine. Returns nothing
// when they cannot combine.
std::optional<CombineHint> FindCombineHint(const Board &board, int element);
// Finds the move that combines a universal element with two elements of another kind that touch.
std::optional<CombineHint> FindUniversalHint(const Board &board, int universal, int partner);
// Finds a move that combines at once and leads towards a wanted element, at whichever level; with 0, any combine will
// do. The element is dropped on two equal ones that touch, not far from it: on the nearest such pair to `place`.
std::optional<CombineHint> FindMoveTowards(const Board &board, int wanted, Cell place);
// Finds the next move towards combining `count` elements at once: each is laid beside the others, and the last one is
// dropped on them. Goes on where most of a kind lie together already. With `wanted`, only elements that lead to it
// count.
std::optional<CombineHint> FindGathering(const Board &board, int count, Cell place, int wanted = 0);
