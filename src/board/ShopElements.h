#pragma once

#include <string>
#include <string_view>

// What leads to the first shop (elements 201 to 215) leads to the next one once that shop stands: the element of the
// first series that has no shop yet, or what an element changes into when all have one; 0 when there is nothing. All
// other elements stay what they are.
int ModifyFenroShopElementId(int blockId);
// The same for all elements in a list of groups with weights, "201,601#30|603#70". What is no such group is left out.
std::string ModifyOutputItemParams(std::string_view text);
