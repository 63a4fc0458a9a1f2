#pragma once

#include "engine/draw/Pixels.h"

#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

enum class FontKind : std::uint8_t;

// A glyph: a letter, or a whole word in scripts whose letters change and move when they meet.
struct FontGlyph {
	std::string text;
	int id;
	int face;      // the index of the font file that has it
	float advance; // its width for font size 1
	FontKind kind;
	bool isPicture = false; // whether it has colours of its own
};

// The fonts of the game, for all scripts of its languages: a chain of system fonts, each of which is opened when the
// ones before it lack a character. Titles have a round, heavy font of their own before all others; a character from
// another font is made heavier, so that a line of both looks like one. Measuring needs no screen. A character that no
// font has shows as a box.
class Font {
public:
	static Font &Get();
	~Font();

	// Return the glyph for a letter, or for a word whose letters join. It stays valid as long as the program runs.
	const FontGlyph &Letter(char32_t letter, FontKind kind);
	const FontGlyph &Word(std::string_view word, FontKind kind);
	// Whether this letter can only be drawn as part of its whole word.
	static bool Joins(char32_t letter);

	// Chooses how Chinese characters are drawn. This differs a little between Chinese ("zh", "zh_TW"), Japanese ("ja")
	// and Korean ("ko"). Only texts that are laid out from now on change.
	void SetLanguage(std::string_view code);

	// The distance from the top of a line to its baseline, for font size 1.
	static constexpr float BaseLine = 0.85f;

	// A glyph at a size in pixels: white with alpha, or in its own colours. `left` and `top` lead from the glyph's
	// origin on the baseline to the top left corner of its picture.
	struct Painted {
		Pixels pixels;
		int left = 0;
		int top = 0;

		// Returns the glyph in white, thicker by `distance` all around.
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
	// One map for each FontKind.
	std::unordered_map<char32_t, const FontGlyph *> mLetters[2];
	std::unordered_map<std::string, const FontGlyph *> mWords[2];
};
