#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"
#include "garden/rules/Board.h"

class Object;

// What lies under a finger on the board: a button or bar over a block, a bubble or worker, a block, or only the ground.
// Touches, drags and the camera all ask here. Windows need no check: a finger on one never reaches the board.
struct BoardHit {
	enum Kind { Nothing, Widget, Creature, Block, Ground };

	Kind kind = Nothing;
	Ref<Object> object; // the widget, the creature or the block
	PieceId piece = 0;  // the block's
	Cell cell;          // the finger's place on the ground, which may lie outside the board
	Vec3 place{0};      // the same in the world
};

BoardHit HitBoard(Vec2 pixel);
