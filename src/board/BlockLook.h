#pragma once

#include "garden/rules/Cell.h"

class Land;
class Object;

// How an element looks on the ground where it stands: hidden under clouds, pale in the mist, grey and smoking in the
// fog.
void ShowOnGround(Object &block, const Land &land, Cell cell);
