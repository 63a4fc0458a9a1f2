#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Reads and writes texts, and numbers in them, in the same way on every machine. Texts are UTF-8; their length counts
// UTF-16 units, as names, chat lines and message limits do: a character above U+FFFF counts 2 and is never cut in half.

int TextLength(std::string_view text);
// Returns the longest beginning of the text that has at most this length.
std::string TextStart(std::string_view text, int length);
// Returns the character at `position`, and moves `position` to the next one. Damaged bytes read as U+FFFD.
char32_t NextCharacter(std::string_view text, std::size_t &position);
void AppendCharacter(std::string &text, char32_t character);
// Returns the text with U+FFFD in place of damaged bytes.
std::string ValidText(std::string_view text);
// Returns the text with the letters A to Z in lower case; all others stay.
std::string LowerCase(std::string_view text);
// Keeps empty parts: "1##2" has three.
std::vector<std::string> Split(std::string_view text, char separator);

// Read a text that is a number; it may have spaces around it. They throw a FormatError for anything else, and for a
// number that the type cannot hold.
int ReadInt(std::string_view text);
std::int64_t ReadInt64(std::string_view text);
double ReadDecimal(std::string_view text);
// Like the functions above, but they return nothing instead of throwing.
std::optional<int> TryReadInt(std::string_view text);
std::optional<std::int64_t> TryReadInt64(std::string_view text);
std::optional<double> TryReadDecimal(std::string_view text);

// Returns the shortest text that reads back as the same number.
std::string ToText(double number);
std::string ToText(float number);
std::string ToText(std::integral auto number)
{
	return std::to_string(number);
}
// Writes a number by a pattern: "0" rounds to a whole number, "0.00" shows two decimals, "0.##" at most two.
std::string ToText(double number, std::string_view pattern);

// What fills a placeholder of Format: a text or a number.
struct FormatArgument {
	FormatArgument(std::string_view text) : text(text) {}
	FormatArgument(const std::string &text) : text(text) {}
	FormatArgument(const char *text) : text(text) {}
	template <class T>
		requires std::integral<T> || std::floating_point<T>
	FormatArgument(T number) : text(ToText(number)), number(double(number))
	{
	}

	std::string text;
	std::optional<double> number;
};
std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

// Fills "{0}", "{1}" and, with a number pattern, "{0:0.##}". A placeholder without an argument stays as it is, so any
// text may serve as the pattern, even one that a server has sent.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments &...arguments)
{
	return FormatList(pattern, {FormatArgument(arguments)...});
}
