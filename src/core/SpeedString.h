#pragma once

#include <string>
#include <string_view>

// A text with a fixed capacity, for texts that change in every frame, such as a counter: writing it allocates no
// memory. Appending more than fits throws std::length_error.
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
