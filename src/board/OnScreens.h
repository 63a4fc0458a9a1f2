#pragma once

#include "engine/Math.h"

// Turns a place of the board into one on the screens over it, where a note, a finger or something that flies to a
// counter begins. The origin while no screen is open.
Vec3 OnScreens(Vec3 boardPosition);
// The reverse: the ground below a place of the screens, where something begins that they send onto the board. The
// origin without a board.
Vec3 BelowScreens(Vec3 place);
