#pragma once

#include <string>
#include <string_view>

// A text that is written anew again and again, such as a count that changes in every frame, without a new piece of
// memory each time. What goes beyond its greatest length is a std::length_error.
class SpeedString {
public:
	explicit SpeedString(int capacity) : capacity(capacity) { string_base.reserve(capacity); }

	void Clear() { string_base.clear(); }
	void Append(std::string_view text);
	void Append(int number);
	const std::string &Text() const { return string_base; }

private:
	std::size_t capacity;
	std::string string_base;
};
