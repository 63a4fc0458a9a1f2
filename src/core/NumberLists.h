#pragma once

#include <string_view>
#include <vector>

// Numbers as the tables write them: a cell such as "1#2#3" lists elements, a price, or the steps of a task.
namespace Global {
// An empty text is an empty list. A part that is no number is a FormatError.
std::vector<int> SplitToIntArray(std::string_view src, char separator);
std::vector<float> SplitToFloatArray(std::string_view src, char separator);
// A whole number, decimal or else hexadecimal; 0 when it is neither.
int AdvanceAtoi(std::string_view text);
}
