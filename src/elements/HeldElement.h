#pragma once

class Object;

// The picture of an element in the middle of whatever holds it: a bubble, a worker's hands. Large ones are made to fit.
// It takes the place of what was there; element 0 leaves nothing.
void ShowHeldElement(Object &holder, int element, float scale);
