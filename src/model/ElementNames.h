#pragma once

#include <string_view>

// The number of the text in a name field of the table "Element", which may have one for each look of the activity maps;
// 0 when there is none.
int ElementNameLocID(std::string_view name);
