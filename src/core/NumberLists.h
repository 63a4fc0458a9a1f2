#pragma once

#include <string_view>
#include <vector>

// Reads numbers as the tables write them: a cell such as "1#2#3" lists elements, a price, or the steps of a task.
namespace Global {
// An empty text gives an empty list. A part that is no number throws a FormatError.
std::vector<int> SplitToIntArray(std::string_view src, char separator);
std::vector<float> SplitToFloatArray(std::string_view src, char separator);
// Reads a whole number, decimal or else hexadecimal. Returns 0 when the text is neither.
int AdvanceAtoi(std::string_view text);
}
