#pragma once

#include "engine/Math.h"

class Camera;

// What the player sees of a scene with one camera over the ground. The camera that is drawn first is the scene's own;
// those above it show the screens.
namespace view {
Camera *MainCamera(); // null when there is no camera
// Whether a place lies on the screen, or outside it by no more than `margin`, a part of the screen.
bool Shows(Vec3 place, float margin = 0);
}
