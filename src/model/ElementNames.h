#pragma once

#include <string_view>

// Returns the number of the text in a name field of the table "Element"; 0 when there is none. The field may hold one
// number for each look of the activity maps.
int ElementNameLocID(std::string_view name);
