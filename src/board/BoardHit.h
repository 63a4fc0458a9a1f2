#pragma once

#include "engine/Math.h"
#include "engine/Ref.h"
#include "garden/rules/Board.h"

class Object;

// What lies under a finger on the board: a button or bar over a block, a bubble or worker, a block, or only the ground.
// Touches, drags and the camera all use HitBoard. It need not look for windows: touches on a window never reach the
// board.
struct BoardHit {
	enum Kind { Nothing, Widget, Creature, Block, Ground };

	Kind kind = Nothing;
	Ref<Object> object; // the widget, the creature or the block
	PieceId piece = 0;  // the piece of the block
	Cell cell;          // the cell below the finger, which may lie outside the board
	Vec3 place{0};      // the place on the ground below the finger
};

BoardHit HitBoard(Vec2 pixel);
