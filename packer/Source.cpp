#include "packer/Source.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <sstream>

namespace packer {

namespace {
bool ToNumber(const std::string &word, float &number)
{
	auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
	return error == std::errc() && end == word.data() + word.size();
}
}

Line::Line(std::string place, int depth, std::string_view text) : mPlace(std::move(place)), mText(text), mDepth(depth)
{
	bool isQuoted = false, isInWord = false;
	for (char c : text) {
		if (c == '"') {
			isQuoted = !isQuoted;
			if (isQuoted)
				mWords.emplace_back();
			isInWord = isQuoted;
		} else if (!isQuoted && (c == ' ' || c == '\t' || c == '\r')) {
			isInWord = false;
		} else {
			if (!isInWord)
				mWords.emplace_back();
			isInWord = true;
			mWords.back() += c;
		}
	}
	if (isQuoted)
		Fail("a quote is not closed");
}

std::string Line::Word()
{
	std::string word = Peek();
	mNext++;
	return word;
}

const std::string &Line::Peek() const
{
	if (IsDone())
		Fail("something is missing at the end of the line");
	return mWords[mNext];
}

bool Line::IsNumber() const
{
	float number;
	return !IsDone() && ToNumber(mWords[mNext], number);
}

float Line::Number()
{
	float number;
	std::string word = Word();
	if (!ToNumber(word, number))
		Fail("\"" + word + "\" stands where a number must stand");
	return number;
}

float Line::Positive()
{
	const float number = Number();
	if (!(number > 0))
		Fail("\"" + mWords[mNext - 1] + "\" stands where a number above 0 must stand");
	return number;
}

void Line::ExpectEnd() const
{
	if (!IsDone())
		Fail("\"" + mWords[mNext] + "\" is not known here");
}

std::string ReadFile(const std::filesystem::path &file)
{
	std::ifstream in(file, std::ios::binary);
	std::string text{std::istreambuf_iterator<char>(in), {}};
	if (!in)
		throw SourceError(file.string(), "cannot be read");
	return text;
}

void WriteFile(const std::filesystem::path &file, const std::string &bytes)
{
	std::ofstream out(file, std::ios::binary);
	out << bytes;
	out.close();
	if (!out)
		throw SourceError(file.string(), "cannot be written");
}

std::deque<Line> ReadLines(const std::filesystem::path &file)
{
	std::deque<Line> lines;
	std::istringstream text(ReadFile(file));
	int number = 1;
	for (std::string line; std::getline(text, line); number++) {
		std::size_t depth = line.find_first_not_of('\t');
		std::size_t first = line.find_first_not_of(" \t\r");
		if (first == std::string::npos || line.compare(first, 2, "# ") == 0)
			continue;
		lines.emplace_back(file.string() + ":" + std::to_string(number), depth, std::string_view(line).substr(first));
	}
	return lines;
}

std::vector<std::filesystem::path> FilesIn(const std::filesystem::path &folder, std::string_view ending)
{
	std::vector<std::filesystem::path> files;
	if (std::filesystem::is_directory(folder))
		for (const auto &entry : std::filesystem::recursive_directory_iterator(folder))
			if (entry.is_regular_file() && entry.path().extension() == ending)
				files.push_back(entry.path());
	std::sort(files.begin(), files.end());
	return files;
}

}
