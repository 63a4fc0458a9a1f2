#include "engine/physics/WheelCollider.h"

DESCRIBE(WheelCollider, radius, suspensionDistance, centre, stiffness, damping, grip)
