#pragma once

#include "engine/Math.h"
#include "garden/rules/Board.h"

class Object;

// All that the board asks of those who live on it: what elements do by themselves, and who floats or walks above them.
// They lie above it (src/elements/BoardLife.cpp).
namespace boardLife {
// Makes a block on open ground do what the row of its element says. Called when a block appears there, and when the
// ground below one opens.
void StartBlockOperation(Object &block);
// It does nothing more, by itself or when it is tapped: it is on its way into a combine.
void StopBlockOperation(const Object &block);
// The player drops a block onto another: food for it, or help for its work. False when it wants none.
bool TakeBlock(Object &taker, Object &block);
// Whether a tap on it does anything.
bool AnswersTap(const Object &block);
// Something rises from it, so that an arrow has to point from the side.
bool IsBusyAbove(const Object &block);

// There is no room for an element on the ground: it floats near there.
void Keep(int element, Vec3 place);
// Some elements come out of a block as workers. False when this one does not.
bool BecomesWorker(int element, Vec3 place);
// Equal blocks have met: what that is worth, and the workers that hatch. Then what each new block brings.
void HandleCombine(int element, const Board::Outcome &outcome, Vec3 place);
void HandleMade(const Object &block, Vec3 place);
}
