#pragma once

#include <vector>

class Object;

// The picture of an element in the middle of whatever holds it: a bubble, a worker's hands. Large ones are made to fit.
// It replaces the picture that was there; element 0 leaves none.
void ShowHeldElement(Object &holder, int element, float scale);

// The newest of several, at the places ("Point") that a bubble has for them; the others are in it unseen.
void ShowHeldElements(const Object &bubble, const std::vector<int> &elements, float scale);
