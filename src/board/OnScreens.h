#pragma once

#include "engine/Math.h"

// Converts a place on the board to the same place on the screens over it, where a notice, a finger or something that
// flies to a counter begins. Returns the origin while no screen is open.
Vec3 OnScreens(Vec3 boardPosition);
// Converts a place on the screens to the ground below it, for what the screens send onto the board. Returns the origin
// without a board.
Vec3 BelowScreens(Vec3 place);
