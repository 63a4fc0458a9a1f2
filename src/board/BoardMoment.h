#pragma once

#include "engine/Handler.h"

// What the player has just done on the board, for the tutorials (GuideManager).
enum class BoardMoment {
	Dropped,     // a block, and perhaps it has combined or fed something
	Worked,      // work has begun or ended
	PanelClosed, // the one over a block
	LandOpened,
};
inline Multicast<BoardMoment> onBoardMoment;
