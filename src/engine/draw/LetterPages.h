#pragma once

#include "engine/Math.h"
#include "engine/draw/Texture.h"

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

struct FontGlyph;
enum class Outline : std::uint8_t;

// The glyph atlas: painted letters, side by side on a few large textures, so that a text costs as little to draw as any
// other picture.
class LetterPages {
public:
	// Returns the pages in use. Whoever holds them can go on drawing from them when new ones have been begun.
	static std::shared_ptr<LetterPages> Current();

	struct Letter {
		TextureImage *page = nullptr; // null for a space
		Rect part;                    // its place on the page, from 0 to 1
		Rect area;                    // in pixels, relative to the letter's origin on the baseline
	};
	// Returns a painted letter, or its outline, which is to be laid below it. Paints it first if nobody has asked for
	// it yet.
	const Letter &Find(const FontGlyph &glyph, int size, Outline outline);

private:
	static constexpr int PageSize = 1024;
	static constexpr int MostPages = 12;

	Letter Place(const struct Pixels &pixels, int left, int top);

	std::unordered_map<std::uint64_t, Letter> mLetters;
	std::vector<Texture> mPages;
	int mX = 0, mY = 0, mRowHeight = 0; // where the last page is still free
};
