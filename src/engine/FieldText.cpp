#include "engine/FieldText.h"

#include <charconv>

std::string_view Trim(std::string_view text)
{
	std::size_t first = text.find_first_not_of(" \t\r");
	if (first == std::string_view::npos)
		return {};
	return text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

std::string Unquote(std::string_view text)
{
	text = Trim(text);
	if (text.size() < 2 || text.front() != '"' || text.back() != '"')
		return std::string(text);
	std::string plain;
	for (std::size_t i = 1; i + 1 < text.size(); i++) {
		if (text[i] == '\\' && i + 2 < text.size()) {
			i++;
			plain += text[i] == 'n' ? '\n' : text[i];
		} else {
			plain += text[i];
		}
	}
	return plain;
}

std::vector<std::string_view> SplitList(std::string_view text)
{
	text = Trim(text);
	if (text.size() >= 2 && text.front() == '[' && text.back() == ']')
		text = Trim(text.substr(1, text.size() - 2));
	std::vector<std::string_view> parts;
	if (text.empty())
		return parts;
	std::size_t start = 0;
	bool isQuoted = false;
	for (std::size_t i = 0; i <= text.size(); i++) {
		if (i < text.size() && text[i] == '\\' && isQuoted) {
			i++;
		} else if (i < text.size() && text[i] == '"') {
			isQuoted = !isQuoted;
		} else if (i >= text.size() || (text[i] == ',' && !isQuoted)) {
			parts.push_back(Trim(text.substr(start, std::min(i, text.size()) - start)));
			start = i + 1;
		}
	}
	return parts;
}

double ReadNumber(std::string_view text)
{
	text = Trim(text);
	double number = 0;
	auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
	if (error != std::errc() || end != text.data() + text.size())
		throw FieldError("\"" + std::string(text) + "\" is not a number");
	return number;
}

void ReadNumbers(std::string_view text, float *numbers, int count)
{
	for (int i = 0; i < count; i++) {
		text = Trim(text);
		std::size_t end = std::min(text.find(' '), text.size());
		if (end == 0)
			throw FieldError("needs " + std::to_string(count) + " numbers");
		numbers[i] = ReadNumber(text.substr(0, end));
		text.remove_prefix(end);
	}
	if (!Trim(text).empty())
		throw FieldError("needs " + std::to_string(count) + " numbers, not more");
}

int ReadEnum(std::string_view text, const std::string_view *names, std::size_t count)
{
	text = Trim(text);
	for (std::size_t i = 0; i < count; i++)
		if (!text.empty() && names[i] == text)
			return i;
	return ReadNumber(text);
}

void FieldText<bool>::Read(bool &field, std::string_view text, FieldReader &)
{
	text = Trim(text);
	if (text != "yes" && text != "no")
		throw FieldError("\"" + std::string(text) + "\" is neither yes nor no");
	field = text == "yes";
}

Color ReadHexColor(std::string_view text)
{
	text = Trim(text);
	std::uint32_t digits = 0;
	bool isWhole = (text.size() == 7 || text.size() == 9) && text[0] == '#';
	if (isWhole) {
		auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), digits, 16);
		isWhole = error == std::errc() && end == text.data() + text.size();
	}
	if (!isWhole)
		throw FieldError("\"" + std::string(text) + "\" is no colour like #rrggbb or #rrggbbaa");
	if (text.size() == 7)
		digits = digits << 8 | 0xff;
	return {(digits >> 24) / 255.0f, (digits >> 16 & 0xff) / 255.0f, (digits >> 8 & 0xff) / 255.0f,
		(digits & 0xff) / 255.0f};
}

void ReadHandle(AnyRef &handle, std::string_view text, FieldReader &reader, std::string_view className)
{
	text = Trim(text);
	if (text.empty() || text == "none")
		handle = {};
	else
		handle = reader.FindTarget(Unquote(text), className == "Object" ? "" : className);
}

void CopyHandle(AnyRef &to, const AnyRef &from)
{
	const Referable *target = from.Find();
	to = target && target->twin ? AnyRef(target->twin) : from;
}
