#include "core/SpeedString.h"

#include <charconv>
#include <stdexcept>

void SpeedString::Append(std::string_view text)
{
	if (string_base.size() + text.size() > capacity)
		throw std::length_error("the text has no room for " + std::string(text));
	string_base += text;
}

void SpeedString::Append(int number)
{
	char digits[11];
	const char *end = std::to_chars(std::begin(digits), std::end(digits), number).ptr;
	Append(std::string_view(digits, end));
}
