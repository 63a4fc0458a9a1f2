#pragma once

#include "engine/Handler.h"

// What the player has just done on the board, for the tutorials (GuideManager).
enum class BoardMoment {
	Dropped,     // a block was put down, and may have combined or fed another one
	Worked,      // work on a block has begun or ended
	PanelClosed, // the panel over a block has closed
	LandOpened,
	Refused, // a tap or a drag came to nothing, as such touches are switched off
};
inline Multicast<BoardMoment> onBoardMoment;
