#pragma once

#include "engine/Math.h"

// Where a place of the board is seen on the screens over it: a note, a finger or what flies to a counter begins there.
// The origin while no screen is open.
Vec3 OnScreens(Vec3 boardPosition);
// The ground below a place of the screens, where what they send onto the board begins. The origin without a board.
Vec3 BelowScreens(Vec3 place);
