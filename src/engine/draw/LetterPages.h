#pragma once

#include "engine/Math.h"
#include "engine/draw/Texture.h"

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

struct FontGlyph;
enum class Outline : std::uint8_t;

// Painted letters, side by side on a few large pictures, so that a text costs as little to draw as any other picture.
class LetterPages {
public:
	// The pages in use. Whoever holds them may draw from them, also when new ones have been begun meanwhile.
	static std::shared_ptr<LetterPages> Current();

	struct Letter {
		TextureImage *page = nullptr; // null for a blank
		Rect part;                    // of the page, from 0 to 1
		Rect area;                    // in pixels, from the point on the base line where the letter begins
	};
	// The letter itself, or the outline to be laid below it.
	const Letter &Find(const FontGlyph &glyph, int size, Outline outline);

private:
	static constexpr int PageSize = 1024;
	static constexpr int MostPages = 12;

	Letter Place(const struct Pixels &pixels, int left, int top);

	std::unordered_map<std::uint64_t, Letter> mLetters;
	std::vector<Texture> mPages;
	int mX = 0, mY = 0, mRowHeight = 0; // the free place on the last page
};
