#pragma once

#include <cstddef>
#include <string_view>

// Returns the name of class T, which may be an incomplete type.
template <class T>
consteval std::string_view ClassName()
{
	std::string_view text = __PRETTY_FUNCTION__;
	text = text.substr(text.find("T = ") + 4);
	text = text.substr(0, text.find_first_of(";]"));
	std::size_t colon = text.rfind(':');
	return colon == std::string_view::npos ? text : text.substr(colon + 1);
}
