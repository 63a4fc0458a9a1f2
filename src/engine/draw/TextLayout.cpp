#include "engine/draw/TextLayout.h"

#include "engine/Text.h"
#include "engine/draw/Font.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

bool IsIdeograph(char32_t letter)
{
	return (letter >= 0x2E80 && letter < 0xA000) || (letter >= 0xF900 && letter < 0xFB00) ||
		   (letter >= 0xFF00 && letter < 0xFFF0) || (letter >= 0x20000 && letter < 0x30000);
}

// Whether a character may not begin a line (Closes) or may not end one (Opens).
bool Closes(char32_t letter)
{
	return std::u32string_view(U"、。，．：；！？）」』】》〉〕ー々…,.:;!?)]}").find(letter) !=
		   std::u32string_view::npos;
}
bool Opens(char32_t letter)
{
	return std::u32string_view(U"（「『【《〈〔([{").find(letter) != std::u32string_view::npos;
}

// Brightens pure colours in white texts. Such texts stand on something dark, where pure red and green are hard to read.
Color ForDarkGround(Color color)
{
	constexpr float least = 0.42f;
	const auto [dark, bright] = std::minmax({color.r, color.g, color.b});
	if (dark > 0 || bright < 1)
		return color;
	return {std::max(color.r, least), std::max(color.g, least), std::max(color.b, least), color.a};
}

// Reads a colour like "rrggbb" or "rrggbbaa". Returns nothing for any other text.
std::optional<Color> ReadColor(std::string_view text)
{
	if (text.size() != 6 && text.size() != 8)
		return {};
	unsigned parts[4] = {0, 0, 0, 255};
	for (std::size_t i = 0; i < text.size(); i++) {
		const char digit = text[i];
		const int value = digit >= '0' && digit <= '9'   ? digit - '0'
						  : digit >= 'a' && digit <= 'f' ? digit - 'a' + 10
						  : digit >= 'A' && digit <= 'F' ? digit - 'A' + 10
														 : -1;
		if (value < 0)
			return {};
		parts[i / 2] = (i % 2 ? parts[i / 2] * 16 : 0) + value;
	}
	return Color{parts[0] / 255.f, parts[1] / 255.f, parts[2] / 255.f, parts[3] / 255.f};
}

}

// Sets a text in two rounds: first mark-up and letters are read in a row, then the row is cut into lines.
class TextSetter {
public:
	explicit TextSetter(TextLayout &layout, std::vector<TextLayout::Place> *places = nullptr)
		: mLayout(layout), mStyle(layout.mStyle), mPlaces(places)
	{
	}

	void Set()
	{
		std::string_view text = mLayout.mText;
		for (std::size_t at = 0; at < text.size();)
			if (!ReadMarkup(text, at))
				ReadSign(text, at);
		BreakLines();
		PlaceLines();
	}

private:
	// A letter, a blank or a line feed, and what the mark-up says about it.
	struct Sign {
		const FontGlyph *glyph; // null for a line feed
		char32_t letter;
		float width;
		std::int16_t color;
		int link;
		bool isUnderlined;
		std::size_t byte; // its offset in the plain text
	};
	struct Line {
		int begin, end;
		float width;
	};

	bool ReadMarkup(std::string_view text, std::size_t &at)
	{
		if (!mStyle.hasMarkup || text[at] != '[')
			return false;
		const std::size_t end = text.find(']', at);
		if (end == std::string_view::npos)
			return false;
		const std::string_view tag = text.substr(at + 1, end - at - 1);
		if (tag == "-") {
			if (!mColors.empty())
				mColors.pop_back();
		} else if (tag == "u" || tag == "/u") {
			mIsUnderlined = tag == "u";
		} else if (tag == "/url") {
			mLink = -1;
		} else if (tag.substr(0, 4) == "url=") {
			mLink = int(mLayout.mAddresses.size());
			mLayout.mAddresses.emplace_back(tag.substr(4));
		} else if (std::optional<Color> color = ReadColor(tag)) {
			mColors.push_back(std::int16_t(mLayout.mColors.size()));
			mLayout.mColors.push_back(*color);
		} else {
			return false;
		}
		at = end + 1;
		return true;
	}

	void ReadSign(std::string_view text, std::size_t &at)
	{
		const std::size_t begin = at;
		const char32_t letter = NextCharacter(text, at);
		if (letter == '\r')
			return;
		const FontGlyph *glyph = nullptr;
		if (Font::Joins(letter)) {
			for (std::size_t next = at; next < text.size() && Font::Joins(NextCharacter(text, next));)
				at = next;
			glyph = &Font::Get().Word(text.substr(begin, at - begin), mStyle.font);
		} else if (letter != '\n') {
			glyph = &Font::Get().Letter(letter == '\t' ? ' ' : letter, mStyle.font);
		}
		mSigns.push_back({glyph, letter, glyph ? glyph->advance * mStyle.size : 0,
			mColors.empty() ? std::int16_t(-1) : mColors.back(), mLink, mIsUnderlined || mLink >= 0,
			mLayout.mPlainText.size()});
		mLayout.mPlainText += text.substr(begin, at - begin);
	}

	bool MayBreakBefore(int sign) const
	{
		const char32_t before = mSigns[sign - 1].letter, letter = mSigns[sign].letter;
		if (before == ' ' || before == '\t')
			return true;
		return (IsIdeograph(before) || IsIdeograph(letter)) && !Closes(letter) && !Opens(before);
	}

	void BreakLines()
	{
		BreakLines(mStyle.width);
		constexpr std::size_t mostToBalance = 4;
		if (mStyle.width > 0 && mStyle.align == TextAlign::Centre && mLines.size() > 1 &&
			mLines.size() <= mostToBalance)
			Balance();
	}

	// Rebreaks the lines of a centred text, since a last line of one word looks lost in the middle. There are as many
	// lines as before, about equally long, and if possible they end where somebody who reads them aloud would pause.
	void Balance()
	{
		constexpr int widths = 24; // how many widths are tried, from the narrowest on
		std::vector<Line> best = mLines;
		int mostPauses = -1;
		for (int i = 1; i <= widths; i++) {
			mLines.clear();
			BreakLines(mStyle.width * i / widths);
			if (mLines.size() != best.size() ||
				std::ranges::any_of(mLines, [this](const Line &line) { return BeginsInWord(line); }))
				continue;
			const int pauses =
				int(std::ranges::count_if(mLines, [this](const Line &line) { return EndsInPause(line); }));
			if (pauses > mostPauses) {
				mostPauses = pauses;
				best = mLines;
			}
		}
		mLines = std::move(best);
	}

	bool BeginsInWord(const Line &line) const
	{
		return line.begin > 0 && line.begin < line.end && mSigns[line.begin - 1].glyph && !MayBreakBefore(line.begin);
	}

	bool EndsInPause(const Line &line) const
	{
		int last = line.end - 1;
		while (last > line.begin && mSigns[last].letter == ' ')
			last--;
		return last >= line.begin && Closes(mSigns[last].letter);
	}

	void BreakLines(float widest)
	{
		const int count = int(mSigns.size());
		int begin = 0, breakAt = 0;
		float width = 0;
		for (int i = 0; i < count; i++) {
			const Sign &sign = mSigns[i];
			if (!sign.glyph) {
				AddLine(begin, i);
				begin = breakAt = i + 1;
				width = 0;
				continue;
			}
			if (i > begin && MayBreakBefore(i))
				breakAt = i;
			// Spaces at the end of a line may reach beyond its width.
			const bool isTooWide = widest > 0 && width + sign.width > widest + 0.01f && sign.letter != ' ' && i > begin;
			if (isTooWide) {
				const int end = breakAt > begin ? breakAt : i;
				AddLine(begin, end);
				begin = breakAt = end;
				width = 0;
				for (int k = begin; k < i; k++)
					width += mSigns[k].width;
			}
			width += sign.width;
		}
		if (count > 0)
			AddLine(begin, count);
	}

	void AddLine(int begin, int end)
	{
		float width = 0, widthWithBlanks = 0;
		for (int i = begin; i < end; i++) {
			widthWithBlanks += mSigns[i].width;
			if (mSigns[i].letter != ' ' || mStyle.width <= 0)
				width = widthWithBlanks;
		}
		mLines.push_back({begin, end, width});
	}

	void PlaceLines()
	{
		const float lineHeight = mStyle.size + mStyle.lineSpacing;
		float widest = 0;
		for (const Line &line : mLines)
			widest = std::max(widest, line.width);
		mLayout.mLineCount = int(mLines.size());
		mLayout.mSize = {mStyle.width > 0 ? mStyle.width : widest, lineHeight * mLines.size()};
		float top = 0;
		for (const Line &line : mLines) {
			const float free = mLayout.mSize.x - line.width;
			const float left = mStyle.align == TextAlign::Left ? 0 : mStyle.align == TextAlign::Right ? free : free / 2;
			PlaceLine(line, left, top);
			top -= lineHeight;
		}
	}

	void PlaceLine(const Line &line, float x, float top)
	{
		const float size = mStyle.size, base = top - Font::BaseLine * size;
		const Sign *previous = nullptr;
		for (int i = line.begin; i < line.end; i++) {
			const Sign &sign = mSigns[i];
			if (sign.letter != ' ')
				mLayout.mLetters.push_back({sign.glyph, {x, base}, sign.color});
			const Rect area{x, top - size, x + sign.width, top};
			if (sign.link >= 0) {
				if (previous && previous->link == sign.link)
					mLayout.mLinks.back().area.right = area.right;
				else
					mLayout.mLinks.push_back({area, sign.link});
			}
			if (sign.isUnderlined) {
				if (previous && previous->isUnderlined && previous->color == sign.color)
					mLayout.mUnderlines.back().area.right = area.right;
				else
					mLayout.mUnderlines.push_back(
						{{x, base - 0.13f * size, area.right, base - 0.07f * size}, sign.color});
			}
			if (mPlaces)
				mPlaces->push_back({sign.byte, {x, top}});
			x = area.right;
			previous = &sign;
		}
		const bool isLast = line.end == int(mSigns.size());
		if (mPlaces && (isLast || !mSigns[line.end].glyph))
			mPlaces->push_back({isLast ? mLayout.mPlainText.size() : mSigns[line.end].byte, {x, top}});
	}

	TextLayout &mLayout;
	const TextStyle &mStyle;
	std::vector<TextLayout::Place> *mPlaces; // null when nobody asks for them
	std::vector<Sign> mSigns;
	std::vector<Line> mLines;
	std::vector<std::int16_t> mColors;
	int mLink = -1;
	bool mIsUnderlined = false;
};

void TextLayout::Set(std::string_view text, const TextStyle &style)
{
	if (text == mText && style == mStyle)
		return;
	mText = text;
	mStyle = style;
	mPlainText.clear();
	mSize = {style.width, 0};
	mLineCount = 0;
	mLetters.clear();
	mUnderlines.clear();
	mLinks.clear();
	mAddresses.clear();
	mColors.clear();
	TextSetter(*this).Set();
}

std::vector<TextLayout::Place> TextLayout::Places() const
{
	std::vector<Place> places;
	TextLayout again;
	again.mText = mText;
	again.mStyle = mStyle;
	TextSetter(again, &places).Set();
	if (places.empty())
		places.push_back({0, {0, 0}});
	return places;
}

const std::string *TextLayout::LinkAt(Vec2 point) const
{
	for (const Link &link : mLinks)
		if (link.area.Contains(point))
			return &mAddresses[link.address];
	return nullptr;
}

Color TextLayout::ColorOf(std::int16_t color, Color label) const
{
	if (color < 0)
		return label;
	Color marked = mColors[color];
	if (std::min({label.r, label.g, label.b}) == 1)
		marked = ForDarkGround(marked);
	marked.a *= label.a;
	return marked;
}

int TextLayout::PaintSize(float pixels) const
{
	const int wanted = std::clamp(int(std::lround(pixels)), 1, 200);
	if (mPaintSize == 0 || wanted == mWantedSize || wanted > 2 * mPaintSize || 2 * wanted < mPaintSize)
		mPaintSize = wanted;
	mWantedSize = wanted;
	return mPaintSize;
}
