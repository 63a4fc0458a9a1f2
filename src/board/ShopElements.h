#pragma once

#include <string>
#include <string_view>

// Elements 201 to 215 lead to the first shop. Once it stands, each is replaced by its counterpart for the first shop
// that does not stand yet, or, when all shops stand, by what its row says it changes into (0: nothing). All other
// elements stay what they are.
int ModifyFenroShopElementId(int blockId);
// Applies ModifyFenroShopElementId to all elements in a list of groups with weights, "201,601#30|603#70". Drops entries
// that are not such a group.
std::string ModifyOutputItemParams(std::string_view text);
