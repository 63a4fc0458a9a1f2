#include "core/NumberLists.h"

#include "engine/Text.h"

#include <charconv>

namespace {
template <class Number, class Read>
std::vector<Number> SplitToNumbers(std::string_view src, char separator, Read read)
{
	std::vector<Number> numbers;
	if (!src.empty())
		for (const std::string &part : Split(src, separator))
			numbers.push_back(Number(read(part)));
	return numbers;
}
}

std::vector<int> Global::SplitToIntArray(std::string_view src, char separator)
{
	return SplitToNumbers<int>(src, separator, ReadInt);
}

std::vector<float> Global::SplitToFloatArray(std::string_view src, char separator)
{
	return SplitToNumbers<float>(src, separator, ReadDecimal);
}

int Global::AdvanceAtoi(std::string_view text)
{
	if (std::optional<int> number = TryReadInt(text))
		return *number;
	unsigned number = 0;
	auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
	return error == std::errc() && end == text.data() + text.size() ? int(number) : 0;
}
