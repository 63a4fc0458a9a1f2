#include "net/FrameReader.h"

#include "engine/FormatError.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
std::string Frame(std::string_view body)
{
	std::string frame = "  " + std::string(body);
	EXPECT_TRUE(CloseFrame(frame));
	return frame;
}

std::vector<std::string> ReadAll(FrameReader &reader)
{
	std::vector<std::string> bodies;
	while (auto body = reader.Next())
		bodies.emplace_back(*body);
	return bodies;
}
}

TEST(FrameReader, FindsTheFramesHoweverTheyAreSplit)
{
	const std::string bytes = Frame("one") + Frame("two") + Frame("3");
	for (std::size_t at = 0; at <= bytes.size(); at++) {
		FrameReader reader;
		reader.Push(bytes.substr(0, at));
		std::vector<std::string> bodies = ReadAll(reader);
		reader.Push(bytes.substr(at));
		std::ranges::move(ReadAll(reader), std::back_inserter(bodies));
		EXPECT_THAT(bodies, ElementsAre("one", "two", "3")) << "split at " << at;
	}
}

TEST(FrameReader, TheLongestFrame)
{
	std::string longest(32'765, 'x');
	FrameReader reader;
	reader.Push(Frame(longest));
	EXPECT_THAT(ReadAll(reader), ElementsAre(longest));
	EXPECT_EQ(Frame(longest).substr(0, 2), "\x7f\xff");
	std::string tooLong = "  " + longest + "x";
	EXPECT_FALSE(CloseFrame(tooLong));
}

TEST(FrameReader, PassesOverALengthThatCannotBe)
{
	using namespace std::string_literals;
	for (const std::string &length : {"\0\0"s, "\0\1"s, "\x80\0"s, "\xff\xff"s}) {
		FrameReader reader;
		reader.Push(length + Frame("next"));
		EXPECT_THROW(reader.Next(), FormatError);
		EXPECT_THAT(ReadAll(reader), ElementsAre("next"));
	}
}
