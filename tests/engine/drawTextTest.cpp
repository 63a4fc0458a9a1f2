#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/Window.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

TextLayout Set(const char *text, const TextStyle &style = {})
{
	TextLayout layout;
	layout.Set(text, style);
	return layout;
}

TEST(TextLayout, SizeFollowsTheText)
{
	EXPECT_EQ(Set("").Size(), Vec2(0, 0));
	const Vec2 one = Set("Flower", {.size = 20}).Size();
	EXPECT_GT(one.x, 40);
	EXPECT_LT(one.x, 100);
	EXPECT_EQ(one.y, 20);
	const Vec2 large = Set("Flower\nFlower", {.size = 40, .lineSpacing = 5}).Size();
	EXPECT_NEAR(large.x, 2 * one.x, 0.01);
	EXPECT_EQ(large.y, 90);
}

TEST(TextLayout, LinesAreBrokenToFit)
{
	struct Case {
		const char *text;
		float width;
		int lines;
	};
	for (const Case &test : {
			 Case{"aaaa aaaa aaaa", 0, 1},
			 Case{"aaaa aaaa aaaa", 110, 2},
			 Case{"aaaa aaaa aaaa", 60, 3},
			 Case{"aaaa aaaa          ", 110, 1}, // blanks may stand out
			 Case{"aaaaaaaaaaaaaaaa", 60, 4},     // a word that fits nowhere
			 Case{"合成三朵花", 60, 2},
			 Case{"合成花。", 60, 2}, // the full stop takes the letter before it to the next line
			 Case{"\n\n", 60, 3},
			 Case{"a", 1, 1},
		 })
		EXPECT_EQ(Set(test.text, {.size = 20, .width = test.width}).LineCount(), test.lines) << test.text;
	EXPECT_EQ(Set("合成花。", {.size = 20, .width = 60}).Letters()[2].place.x, 0);
}

TEST(TextLayout, Alignment)
{
	const float wide = Set("a").Size().x;
	EXPECT_EQ(Set("a", {.width = 100, .align = TextAlign::Left}).Letters()[0].place.x, 0);
	EXPECT_NEAR(Set("a", {.width = 100, .align = TextAlign::Centre}).Letters()[0].place.x, 50 - wide / 2, 0.01);
	EXPECT_NEAR(Set("a", {.width = 100, .align = TextAlign::Right}).Letters()[0].place.x, 100 - wide, 0.01);
}

// `letters` is the length of the first of two lines, without blanks.
TEST(TextLayout, LinesInTheMiddleAreBalanced)
{
	struct Case {
		const char *text;
		float width;
		int letters;
	};
	for (const auto &[text, width, letters] : {
			 Case{"aaa aaa aaa a", 130, 6}, Case{"合成三朵花吧", 110, 3},
			 Case{"好了。合成花", 110, 3}, // the line ends where a reader would pause
			 Case{"aaaaaaaaa aa", 130, 9}, // no word is cut to balance the lines
		 }) {
		const TextLayout &layout = Set(text, {.size = 20, .width = width, .align = TextAlign::Centre});
		EXPECT_EQ(layout.LineCount(), 2) << text;
		const float top = layout.Letters()[0].place.y;
		EXPECT_EQ(
			std::ranges::count_if(layout.Letters(), [top](const auto &each) { return each.place.y == top; }), letters)
			<< text;
	}
}

TEST(Font, TitlesAreRoundAndTurnToCream)
{
	Font &font = Font::Get();
	for (const char32_t letter : {U'A', U'花'}) {
		const Pixels text = font.Paint(font.Letter(letter, FontKind::Text), 60).pixels;
		const Pixels title = font.Paint(font.Letter(letter, FontKind::Title), 60).pixels;
		EXPECT_NE(text.Silhouette().data, title.Silhouette().data) << int(letter);
		EXPECT_GT(std::ranges::count(title.data, ~0u), 0) << int(letter);
		EXPECT_GT(std::ranges::count(title.data, 0xfff9f2d3u), 0) << int(letter);
	}
}

// The strokes of a title are made thicker, at this size by less than a pixel.
TEST(Font, SmallTitlesAreAsSolidAsTheirLetters)
{
	Font &font = Font::Get();
	const Pixels title = font.Paint(font.Letter(U'花', FontKind::Title), 18).pixels;
	EXPECT_EQ(std::ranges::max(title.data) >> 24, 255u);
}

TEST(TextLayout, MarkUp)
{
	const Color label{0, 0, 0, 0.5f};
	const TextLayout text = Set("a[ff0000]b[00ff0080]c[-]d[-]e[-]f");
	EXPECT_EQ(text.PlainText(), "abcdef");
	EXPECT_EQ(text.Text(), "a[ff0000]b[00ff0080]c[-]d[-]e[-]f");
	const Color red{1, 0, 0, 0.5f}, green{0, 1, 0, 0.5f * 128 / 255},
		expected[] = {label, red, green, red, label, label};
	for (int i = 0; i < 6; i++)
		EXPECT_EQ(text.ColorOf(text.Letters()[i].color, label), expected[i]) << i;
	EXPECT_GT(text.ColorOf(text.Letters()[1].color, Color()).g, 0.3f) << "white texts stand on dark ground";

	EXPECT_EQ(Set("[3] [x [ffffgg] [").PlainText(), "[3] [x [ffffgg] [");
	EXPECT_EQ(Set("[-]", {.hasMarkup = false}).PlainText(), "[-]");
	EXPECT_EQ(Set("a [u]b c[/u] d").Underlines().size(), 1u);
}

TEST(TextLayout, LinksAreFoundByPoint)
{
	const TextLayout text = Set("read [url=http://a]this page[/url] or [url=2]that[/url]", {.size = 20, .width = 90});
	ASSERT_EQ(text.LineCount(), 3);
	EXPECT_EQ(text.LinkAt({5, -10}), nullptr);
	const std::string *first = text.LinkAt({70, -10});
	ASSERT_TRUE(first);
	EXPECT_EQ(*first, "http://a");
	EXPECT_EQ(text.LinkAt({10, -30}), first);
	ASSERT_TRUE(text.LinkAt({10, -50}));
	EXPECT_EQ(*text.LinkAt({10, -50}), "2");
	EXPECT_EQ(text.LinkAt({300, -30}), nullptr);
}

// Each language of the game paints something other than the box for a missing character.
TEST(TextLayout, AllScriptsAreShown)
{
	auto window = Window::Open({.width = 284, .height = 160, .isHeadless = true});
	auto picture = [&](const char *text) {
		const TextLayout layout = Set(text, {.size = 60});
		DrawList list;
		list.Clear(window->Size());
		list.Add({}, {{20, 100}}, layout, {});
		list.Paint(window->Begin());
		return window->Picture().data;
	};
	const auto blank = picture(" "), box = picture("\U000E0123");
	EXPECT_NE(blank, box);
	for (const char *text : {"A", "ß", "Ж", "花", "の", "꽃", "फू", "😀", "\xff"}) {
		EXPECT_NE(picture(text), blank) << text;
		EXPECT_NE(picture(text), box) << text;
	}
	const auto chinese = picture("直");
	Font::Get().SetLanguage("ja");
	EXPECT_NE(picture("直"), chinese);
	Font::Get().SetLanguage("zh");
	// Letters of this script change when they meet.
	EXPECT_LT(Set("क्ष").Size().x, Set("क").Size().x + Set("ष").Size().x);
}

}
