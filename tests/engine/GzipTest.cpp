#include "engine/Gzip.h"

#include "engine/FormatError.h"

#include <gmock/gmock.h>

using namespace std::string_literals;

TEST(Gzip, WritesTheHeaderAndTrailerThatTheServerExpects)
{
	const std::string packed = Gzip("hello");
	EXPECT_EQ(packed.substr(0, 10), "\x1F\x8B\x08\0\0\0\0\0\x04\0"s);
	EXPECT_EQ(packed.substr(packed.size() - 8), "\x86\xA6\x10\x36\x05\0\0\0"s); // checksum and length of "hello"
}

TEST(Gzip, GivesBackWhatWasPacked)
{
	std::string text;
	for (int i = 0; i < 50000; i++)
		text += "地图 " + std::to_string(i * 7919 % 1000);
	EXPECT_EQ(Gunzip(Gzip(text)), text);
	EXPECT_EQ(Gunzip(Gzip("")), "");
	EXPECT_EQ(Gunzip(""), "");
}

TEST(Gzip, ReadsAFileOfAnotherProgram)
{
	// "abc", with a modification time and the file name "a.txt".
	const auto packed = "\x1F\x8B\x08\x08\x15\xCD\x5B\x07\x02\x03"
						"a.txt\0"
						"\x4B\x4C\x4A\x06\0\xC2\x41\x24\x35\x03\0\0\0"s;
	EXPECT_EQ(Gunzip(packed), "abc");
}

TEST(Gzip, RefusesDamagedAndTooLargeData)
{
	const std::string packed = Gzip(std::string(100000, 'a') + "b");
	std::string wrongLength = packed, wrongSum = packed, wrongMagic = packed, wrongMethod = packed;
	wrongLength.back() ^= 1;
	wrongSum[packed.size() - 8] ^= 1;
	wrongMagic[0] = 0;
	wrongMethod[2] = 7;
	for (const auto &damaged :
		{wrongLength, wrongSum, wrongMagic, wrongMethod, packed.substr(0, packed.size() - 1), "x"s})
		EXPECT_THROW(Gunzip(damaged), FormatError);
	EXPECT_THROW(Gunzip(packed, 100000), FormatError);
	EXPECT_EQ(Gunzip(packed, 100001).size(), 100001u);
}
