#pragma once

#include <deque>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace packer {

// The error for a mistake in a source file. The message begins with the file and the line.
class SourceError : public std::runtime_error {
public:
	SourceError(const std::string &place, const std::string &what) : std::runtime_error(place + ": " + what) {}
};

// One line of a source file, word by word. Words stand apart by blanks; quotes keep a word with blanks together.
class Line {
public:
	Line(std::string place, int depth, std::string_view text);

	const std::string &Text() const { return mText; }
	const std::string &Place() const { return mPlace; } // file and line
	int Depth() const { return mDepth; }                // tabs before the first word

	bool IsDone() const { return mNext >= mWords.size(); }
	std::string Word();
	float Number();
	float Positive(); // a number above 0
	int Whole() { return int(Number()); }
	bool IsNumber() const;
	bool NextIs(std::string_view word) const { return !IsDone() && mWords[mNext] == word; }
	const std::string &Peek() const;
	void ExpectEnd() const;

	[[noreturn]] void Fail(const std::string &what) const { throw SourceError(mPlace, what); }

private:
	std::string mPlace;
	std::string mText;
	int mDepth;
	std::vector<std::string> mWords;
	std::size_t mNext = 0;
};

std::string ReadFile(const std::filesystem::path &file);
void WriteFile(const std::filesystem::path &file, const std::string &bytes);
// All lines with content; those that begin with "# " are comments.
std::deque<Line> ReadLines(const std::filesystem::path &file);
// The files of a folder and all below it that have this ending, by name.
std::vector<std::filesystem::path> FilesIn(const std::filesystem::path &folder, std::string_view ending);

}
