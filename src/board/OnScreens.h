#pragma once

#include "engine/Math.h"

// Where a place of the board is seen on the screens over it: a note, a finger or what flies to a counter begins there.
// The origin while no screen is open.
Vec3 OnScreens(Vec3 boardPosition);
