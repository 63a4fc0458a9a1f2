#pragma once

#include "engine/Math.h"
#include "garden/rules/Board.h"

class Object;

// What the board needs from the layer above it (src/elements/BoardLife.cpp): what elements do by themselves, and the
// creatures above them.
namespace boardLife {
// Makes a block on open ground do what the row of its element says. Called when a block appears there, and when the
// ground below a block opens.
void StartBlockOperation(Object &block);
// Ends all that a block does by itself or when it is tapped. Called when the block starts to move towards those with
// which it combines.
void StopBlockOperation(const Object &block);
// Gives a dropped block to the block below it, as food or as help for its work. Returns false when the block below does
// not want it.
bool TakeBlock(Object &taker, Object &block);
// Whether a tap on the block does anything.
bool AnswersTap(const Object &block);
// Whether something hangs over the block or rises from it, so that an arrow has to point from the side.
bool IsBusyAbove(const Object &block);

// Puts an element that has no room on the ground into a bubble near this place.
void Keep(int element, Vec3 place);
// Creates a worker in place of an element that comes out of a block, if the element belongs to a pet that the player
// does not have yet. Returns false for all other elements.
bool BecomesWorker(int element, Vec3 place);
// Called after each combine, with the element that was combined: counts it for the tasks, gives what it brings besides
// blocks, and hatches workers from eggs.
void HandleCombine(int element, const Board::Outcome &outcome, Vec3 place);
// Called for each block that a combine has made: gives the experience and gold for it, and may offer one more element
// for diamonds.
void HandleMade(const Object &block, Vec3 place);
}
