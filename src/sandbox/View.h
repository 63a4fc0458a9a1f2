#pragma once

#include "engine/Math.h"

class Camera;

// What the player sees of a scene with one camera over the ground. The camera that is drawn first is the scene's own;
// those above it show the screens.
namespace view {
Camera *MainCamera(); // null without any
// Whether a place lies on the screen, or not further outside than a part of it.
bool Shows(Vec3 place, float margin = 0);
}
