#pragma once

#include "engine/draw/Pixels.h"

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

enum class FontKind : std::uint8_t;

// One sign of a text: a letter, or a whole word in scripts whose letters change and move when they meet.
struct FontGlyph {
	std::string text;
	int id;
	int face;      // the font file that has it
	float advance; // for font size 1
	FontKind kind;
	bool isPicture = false; // has colours of its own
};

// The letters of the game, in all scripts of its languages: a chain of the system's fonts, of which each is opened when
// the ones before it lack a sign. Titles have a round, heavy font of their own before all others; where that lacks a
// sign, the next font's is made heavier, so that a line of both looks like one. Measures need no screen. What no font
// has shows as a box.
class Font {
public:
	static Font &Get();
	~Font();

	// The sign for a letter, or for a word whose letters join. It stays valid as long as the program runs.
	const FontGlyph &Letter(char32_t letter, FontKind kind);
	const FontGlyph &Word(std::string_view word, FontKind kind);
	// Whether this letter is only to be set as part of a word.
	static bool Joins(char32_t letter);

	// Chinese signs are written a little differently in Chinese ("zh", "zh_TW"), Japanese ("ja") and Korean ("ko").
	// Holds for texts that are set from now on.
	void SetLanguage(std::string_view code);

	// How far the base line lies below the top of a line, for font size 1.
	static constexpr float BaseLine = 0.85f;

	// A sign at a size in pixels: white with alpha, or in its own colours. `left` and `top` lead from the point on the
	// base line where the sign begins to the top left corner of its picture.
	struct Painted {
		Pixels pixels;
		int left = 0;
		int top = 0;

		// Thicker by this all around, and white.
		Painted Grown(float distance) const;
	};
	Painted Paint(const FontGlyph &glyph, int size);

private:
	struct Face;
	Font();
	template <class Measure>
	const FontGlyph &Add(std::string text, char32_t letter, FontKind kind, Measure measure);

	std::string mLanguage = "zh";
	std::vector<std::unique_ptr<Face>> mFaces;
	std::deque<FontGlyph> mGlyphs;
	// One for each kind.
	std::unordered_map<char32_t, const FontGlyph *> mLetters[2];
	std::unordered_map<std::string, const FontGlyph *> mWords[2];
};
