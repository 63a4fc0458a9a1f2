#pragma once

#include "garden/rules/Cell.h"

class Land;
class Object;

// Makes an element look as its ground demands: hidden under clouds, pale in the mist, grey and smoking in the fog.
void ShowOnGround(Object &block, const Land &land, Cell cell);
