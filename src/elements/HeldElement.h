#pragma once

#include <vector>

class Object;

// Shows the picture of an element in the middle of what holds it, such as a bubble or a worker's hands. Large elements
// are made to fit. Replaces the picture that was there; element 0 leaves none.
void ShowHeldElement(Object &holder, int element, float scale);

// Shows the newest of several elements at the places ("Point") that a bubble has for them. The others are in the
// bubble, too, but are not seen.
void ShowHeldElements(const Object &bubble, const std::vector<int> &elements, float scale);
