#pragma once

#include "engine/FieldText.h"
#include "engine/Math.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

struct FontGlyph;

enum class TextAlign : std::uint8_t { Left, Centre, Right };
template <>
struct EnumNames<TextAlign> {
	static constexpr std::string_view names[] = {"left", "centre", "right"};
};

// What a font is for: texts to be read, or titles, buttons and figures that catch the eye.
enum class FontKind : std::uint8_t { Text, Title };
template <>
struct EnumNames<FontKind> {
	static constexpr std::string_view names[] = {"text", "title"};
};

struct TextStyle {
	float size = 20;
	float lineSpacing = 0; // added to the height of each line
	float width = 0;       // lines are broken to fit; 0: only line feeds break them
	TextAlign align = TextAlign::Left;
	bool hasMarkup = true;
	FontKind font = FontKind::Text;

	bool operator==(const TextStyle &) const = default;
};

// A text set into lines. It is computed from the font's metrics at once, and needs no screen. Labels, world texts and
// everything that asks how large a text will be use it. Mark-up: `[rrggbb]` or `[rrggbbaa]` begins a colour and `[-]`
// ends it, `[u]..[/u]` underlines, `[url=..]..[/url]` makes a link; anything else in brackets is text. The origin is
// the top left corner of the text. y points upwards, so the text has negative y coordinates.
class TextLayout {
public:
	// Lays out a text. Does nothing when neither text nor style has changed, so it may be called every frame.
	void Set(std::string_view text, const TextStyle &style);

	const std::string &Text() const { return mText; }
	// Returns the text as the player reads it, without mark-up.
	const std::string &PlainText() const { return mPlainText; }
	const TextStyle &Style() const { return mStyle; }
	// Returns the width that was asked for, or else that of the longest line, and the height of all lines.
	Vec2 Size() const { return mSize; }
	int LineCount() const { return mLineCount; }

	// Returns the link at a point (what follows `url=`), or null.
	const std::string *LinkAt(Vec2 point) const;

	// Where a cursor can stand: before each letter, and after the last one of a line.
	struct Place {
		std::size_t byte; // its offset in the plain text
		Vec2 top;
	};
	std::vector<Place> Places() const;

	// What the drawing code needs.
	struct Letter {
		const FontGlyph *glyph;
		Vec2 place; // the letter's origin on the baseline
		std::int16_t color;
	};
	struct Line {
		Rect area;
		std::int16_t color;
	};
	const std::vector<Letter> &Letters() const { return mLetters; }
	const std::vector<Line> &Underlines() const { return mUnderlines; }
	// Returns the colour of a letter whose label has the colour `label`. Mark-up replaces that colour, but its alpha
	// still counts.
	Color ColorOf(std::int16_t color, Color label) const;
	// Returns the size in pixels at which to paint the letters. It follows the wanted size only when that has settled,
	// so that a window that grows does not repaint all its letters in each frame.
	int PaintSize(float pixels) const;

private:
	friend class TextSetter;
	struct Link {
		Rect area;
		int address;
	};

	std::string mText;
	std::string mPlainText;
	TextStyle mStyle;
	Vec2 mSize{0, 0};
	int mLineCount = 0;
	std::vector<Letter> mLetters;
	std::vector<Line> mUnderlines;
	std::vector<Link> mLinks;
	std::vector<std::string> mAddresses;
	std::vector<Color> mColors;
	mutable int mPaintSize = 0;
	mutable int mWantedSize = 0;
};
