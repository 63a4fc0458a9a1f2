#pragma once

#include "engine/Math.h"
#include "garden/rules/Board.h"

class Object;

// What the board needs from the layer above it, which fills this in (src/elements/BoardLife.cpp): what elements do by
// themselves, and who floats or walks above them.
namespace boardLife {
// Makes a block on open ground do what the row of its element says. Called when a block appears there, and when the
// ground below one opens.
void StartBlockOperation(Object &block);
// The block is on its way into a combine: from now on it does nothing, by itself or when it is tapped.
void StopBlockOperation(const Object &block);
// The player drops a block onto another: food for it, or help for its work. False when it wants none.
bool TakeBlock(Object &taker, Object &block);
// Whether a tap on the block does anything.
bool AnswersTap(const Object &block);
// Whether something hangs over the block or rises from it, so that an arrow has to point from the side.
bool IsBusyAbove(const Object &block);

// There is no room on the ground for an element: it floats near there in a bubble.
void Keep(int element, Vec3 place);
// Some elements come out of a block as workers. False when this one does not.
bool BecomesWorker(int element, Vec3 place);
// Gives what a combine is worth, and hatches its workers; then, for each new block, what that one brings.
void HandleCombine(int element, const Board::Outcome &outcome, Vec3 place);
void HandleMade(const Object &block, Vec3 place);
}
