#include "engine/Text.h"

#include "engine/FormatError.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(Text, CountsAndCutsInUtf16UnitsAndKeepsCharactersWhole)
{
	const std::string text = "aé木😀b";
	EXPECT_EQ(TextLength(text), 6);
	EXPECT_EQ(TextStart(text, 3), "aé木");
	EXPECT_EQ(TextStart(text, 4), "aé木");
	EXPECT_EQ(TextStart(text, 5), "aé木😀");
	EXPECT_EQ(TextStart(text, 99), text);
	EXPECT_EQ(TextStart(text, 0), "");
}

TEST(Text, DamagedBytesReadAsReplacementCharacters)
{
	struct {
		std::string damaged, valid;
	} cases[] = {
		{"a\x80z", "a\uFFFDz"},
		{"\xC0\xAF", "\uFFFD\uFFFD"},                     // longer than needed
		{"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},           // half of a surrogate pair
		{"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"}, // above the last character
		{"\xE6\x9C", "\uFFFD"},                           // cut off
		{"\xF0\x9F\x98"
		 "a",
			"\uFFFD"
			"a"},
		{"aé木😀", "aé木😀"},
	};
	for (const auto &[damaged, valid] : cases)
		EXPECT_EQ(ValidText(damaged), valid);
}

TEST(Text, SplitsWithEmptyParts)
{
	EXPECT_THAT(Split("1##2", '#'), ElementsAre("1", "", "2"));
	EXPECT_THAT(Split("", '#'), ElementsAre(""));
}

TEST(Text, ReadsWholeNumbersStrictly)
{
	EXPECT_EQ(ReadInt(" +42\n"), 42);
	EXPECT_EQ(ReadInt("-2147483648"), -2147483647 - 1);
	EXPECT_EQ(ReadInt64("1650000000000"), 1650000000000);
	for (const char *text : {"", " ", "4 2", "2147483648", "0x10", "1.0", "+-1", "++1", "-", "1,000", "1e3"}) {
		EXPECT_EQ(TryReadInt(text), std::nullopt) << text;
		EXPECT_THROW(ReadInt(text), FormatError) << text;
	}
}

TEST(Text, ReadsDecimalsStrictly)
{
	EXPECT_EQ(ReadDecimal(" -0.25 "), -0.25);
	EXPECT_EQ(ReadDecimal("3"), 3);
	EXPECT_EQ(ReadDecimal("1e-07"), 1e-7);
	for (const char *text : {"", "1,5", "nan", "inf", "1.5f", "0x1p3", "1e999"})
		EXPECT_EQ(TryReadDecimal(text), std::nullopt) << text;
}

TEST(Text, WritesTheShortestNumberThatReadsBack)
{
	EXPECT_EQ(ToText(0.1), "0.1");
	EXPECT_EQ(ToText(0.1f), "0.1");
	EXPECT_EQ(ToText(4.0), "4");
	EXPECT_EQ(ToText(100000.0), "100000");
	EXPECT_EQ(ToText(1650000000.123456), "1650000000.123456");
	EXPECT_EQ(ToText(499 * double(0.01f)), "4.9899998884648085");
	EXPECT_EQ(ReadDecimal(ToText(1e300)), 1e300);
	EXPECT_EQ(ToText(-7), "-7");
}

TEST(Text, WritesNumbersByPattern)
{
	struct {
		double number;
		const char *pattern, *text;
	} cases[] = {
		{2.5, "0", "3"},
		{-2.5, "0", "-3"},
		{-0.2, "0", "0"},
		{0.5, "0.##", "0.5"},
		{12, "0.##", "12"},
		{1.006, "0.##", "1.01"},
		{12, "0.00", "12.00"},
		{1.5, "0.0#", "1.5"},
		{7, "00", "07"},
		{100, "0.#", "100"},
	};
	for (const auto &[number, pattern, text] : cases)
		EXPECT_EQ(ToText(number, pattern), text) << number << " as " << pattern;
}

TEST(Text, FillsPlaceholdersAndLeavesUnknownOnes)
{
	EXPECT_EQ(Format("{0} of {1}, {0}", 3, std::string("ten")), "3 of ten, 3");
	EXPECT_EQ(Format("{0:0}% and {1:0.##}", 12.6f, 0.25), "13% and 0.25");
	EXPECT_EQ(Format("{2} {} {x} %s {0", "a"), "{2} {} {x} %s {0");
	EXPECT_EQ(Format("{{0}}", "a"), "{a}");
	EXPECT_EQ(Format("{0}", "{0}"), "{0}");
}
