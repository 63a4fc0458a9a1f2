#include "engine/Text.h"

#include "engine/FormatError.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {
constexpr char32_t Replacement = 0xFFFD;

int Units(char32_t character)
{
	return character > 0xFFFF ? 2 : 1;
}

std::string_view TrimBlanks(std::string_view text)
{
	constexpr std::string_view blanks = " \t\n\v\f\r";
	auto first = text.find_first_not_of(blanks);
	if (first == text.npos)
		return {};
	return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

template <class Number>
std::optional<Number> TryRead(std::string_view text)
{
	text = TrimBlanks(text);
	if (text.starts_with('+') && !text.starts_with("+-"))
		text.remove_prefix(1);
	// Refuses the words for "infinite" and "not a number", which from_chars would read.
	if (text.find_first_not_of("+-.eE0123456789") != text.npos)
		return {};
	Number number = 0;
	auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
	if (error != std::errc() || end != text.data() + text.size())
		return {};
	return number;
}

template <class Number>
Number Read(std::string_view text)
{
	if (auto number = TryRead<Number>(text))
		return *number;
	throw FormatError("not a number: \"" + TextStart(text, 50) + "\"");
}

template <class Number>
std::string Shortest(Number number)
{
	const Number size = std::abs(number);
	const bool isPlain = size == 0 || (size >= Number(1e-5) && size < Number(1e15));
	char text[64];
	auto end =
		std::to_chars(text, std::end(text), number, isPlain ? std::chars_format::fixed : std::chars_format::scientific);
	return std::string(text, end.ptr);
}

// Returns the text for one placeholder, given without its braces. Returns nothing when it does not name an argument.
std::optional<std::string> FillIn(std::string_view placeholder, std::initializer_list<FormatArgument> arguments)
{
	auto colon = placeholder.find(':');
	std::string_view digits = placeholder.substr(0, colon);
	std::size_t index = 0;
	auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), index);
	if (error != std::errc() || end != digits.data() + digits.size() || index >= arguments.size())
		return {};
	const FormatArgument &argument = arguments.begin()[index];
	if (colon == placeholder.npos || !argument.number)
		return argument.text;
	return ToText(*argument.number, placeholder.substr(colon + 1));
}
}

int TextLength(std::string_view text)
{
	int length = 0;
	for (std::size_t position = 0; position < text.size();)
		length += Units(NextCharacter(text, position));
	return length;
}

std::string TextStart(std::string_view text, int length)
{
	std::string start;
	for (std::size_t position = 0; position < text.size();) {
		char32_t character = NextCharacter(text, position);
		length -= Units(character);
		if (length < 0)
			break;
		AppendCharacter(start, character);
	}
	return start;
}

char32_t NextCharacter(std::string_view text, std::size_t &position)
{
	const unsigned char first = text[position++];
	if (first < 0x80)
		return first;
	const int following = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
	if (first < 0xC2 || first > 0xF4)
		return Replacement;

	// The second byte has a smaller range after some first bytes. This excludes codes that are longer than needed,
	// surrogates, and codes that are too high.
	unsigned char low = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
	unsigned char high = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
	char32_t character = first & (0x3F >> following);
	for (int i = 0; i < following; i++) {
		if (position == text.size())
			return Replacement;
		const unsigned char next = text[position];
		if (next < low || next > high)
			return Replacement;
		character = character << 6 | (next & 0x3F);
		position++;
		low = 0x80;
		high = 0xBF;
	}
	return character;
}

void AppendCharacter(std::string &text, char32_t character)
{
	if (character > 0x10FFFF || (character >= 0xD800 && character <= 0xDFFF))
		character = Replacement;
	if (character < 0x80) {
		text += char(character);
		return;
	}
	const int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
	constexpr int leads[] = {0, 0xC0, 0xE0, 0xF0};
	text += char(leads[following] | (character >> (6 * following)));
	for (int i = following - 1; i >= 0; i--)
		text += char(0x80 | ((character >> (6 * i)) & 0x3F));
}

std::string ValidText(std::string_view text)
{
	std::string valid;
	valid.reserve(text.size());
	for (std::size_t position = 0; position < text.size();)
		AppendCharacter(valid, NextCharacter(text, position));
	return valid;
}

std::string LowerCase(std::string_view text)
{
	std::string lower(text);
	for (char &letter : lower)
		if (letter >= 'A' && letter <= 'Z')
			letter += 'a' - 'A';
	return lower;
}

std::vector<std::string> Split(std::string_view text, char separator)
{
	std::vector<std::string> parts;
	for (;;) {
		auto end = text.find(separator);
		parts.emplace_back(text.substr(0, end));
		if (end == text.npos)
			return parts;
		text.remove_prefix(end + 1);
	}
}

int ReadInt(std::string_view text)
{
	return Read<int>(text);
}

std::int64_t ReadInt64(std::string_view text)
{
	return Read<std::int64_t>(text);
}

double ReadDecimal(std::string_view text)
{
	return Read<double>(text);
}

std::optional<int> TryReadInt(std::string_view text)
{
	return TryRead<int>(text);
}

std::optional<std::int64_t> TryReadInt64(std::string_view text)
{
	return TryRead<std::int64_t>(text);
}

std::optional<double> TryReadDecimal(std::string_view text)
{
	return TryRead<double>(text);
}

std::string ToText(double number)
{
	return Shortest(number);
}

std::string ToText(float number)
{
	return Shortest(number);
}

std::string ToText(double number, std::string_view pattern)
{
	auto point = std::min(pattern.find('.'), pattern.size());
	std::string_view decimals = pattern.substr(std::min(point + 1, pattern.size()));
	if (pattern.find_first_not_of("0#.") != pattern.npos || !(std::abs(number) < 1e15))
		return ToText(number);

	// Halves are rounded away from zero, as players expect.
	const double scale = std::pow(10.0, decimals.size());
	const double rounded = std::round(number * scale) / scale;
	char buffer[400];
	auto end = std::to_chars(buffer, std::end(buffer), std::abs(rounded), std::chars_format::fixed, decimals.size());
	std::string text(buffer, end.ptr);

	const std::size_t optional = decimals.size() - std::ranges::count(decimals, '0');
	for (std::size_t i = 0; i < optional && text.ends_with('0'); i++)
		text.pop_back();
	if (text.ends_with('.'))
		text.pop_back();
	const std::size_t whole = std::min(text.find('.'), text.size());
	const std::size_t wanted = std::ranges::count(pattern.substr(0, point), '0');
	if (whole < wanted)
		text.insert(0, wanted - whole, '0');
	return rounded < 0 ? "-" + text : text;
}

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments)
{
	std::string text;
	while (!pattern.empty()) {
		auto open = std::min(pattern.find('{'), pattern.size());
		text += pattern.substr(0, open);
		pattern.remove_prefix(open);
		auto close = pattern.find('}');
		if (close == pattern.npos)
			return text.append(pattern);
		if (auto filled = FillIn(pattern.substr(1, close - 1), arguments)) {
			text += *filled;
			pattern.remove_prefix(close + 1);
		} else {
			text += pattern.front();
			pattern.remove_prefix(1);
		}
	}
	return text;
}
