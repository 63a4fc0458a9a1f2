#include "engine/draw/LetterPages.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/Font.h"
#include "engine/draw/TextureImage.h"

#include <algorithm>
#include <cmath>

namespace {

// Returns the round edge of a letter, with a second one a little lower, so that the letter looks raised.
Font::Painted RoundEdge(const Font::Painted &letter, int size)
{
	Font::Painted edge = letter.Grown(std::max(1.25f, size * 0.105f));
	Pixels &pixels = edge.pixels;
	const std::size_t drop = pixels.width * std::max(1l, std::lround(size * 0.07f));
	pixels.height += int(drop / pixels.width);
	pixels.data.resize(pixels.data.size() + drop);
	for (std::size_t i = pixels.data.size(); i-- > drop;)
		pixels.data[i] = std::max(pixels.data[i], pixels.data[i - drop]);
	return edge;
}

// Returns the outline of a letter: copies of it, moved by the outline's width in each direction, in one picture.
Font::Painted Outlined(const Font::Painted &letter, Outline outline, int size)
{
	const Pixels &from = letter.pixels;
	if (from.Empty())
		return {};
	if (outline == Outline::Round)
		return RoundEdge(letter, size);
	const int width = std::max(1, int(std::lround(size * 0.06f)));
	Pixels to{from.width + 2 * width, from.height + 2 * width, {}};
	to.data.resize(std::size_t(to.width) * to.height);
	for (int stepY = 0; stepY <= 2; stepY++) {
		for (int stepX = 0; stepX <= 2; stepX++) {
			const bool isDiagonal = stepX != 1 && stepY != 1, isCentre = stepX == 1 && stepY == 1;
			if (isCentre || (!isDiagonal && outline != Outline::Eight))
				continue;
			for (int y = 0; y < from.height; y++) {
				std::uint32_t *row = &to.data[std::size_t(y + stepY * width) * to.width + stepX * width];
				for (int x = 0; x < from.width; x++) {
					std::uint32_t above = from.At(x, y) >> 24, below = row[x] >> 24;
					row[x] = (above + below * (255 - above) / 255) * 0x01010101u;
				}
			}
		}
	}
	return {std::move(to), letter.left - width, letter.top + width};
}

}

std::shared_ptr<LetterPages> LetterPages::Current()
{
	static std::shared_ptr<LetterPages> current;
	if (!current || int(current->mPages.size()) > MostPages)
		current = std::make_shared<LetterPages>();
	return current;
}

const LetterPages::Letter &LetterPages::Find(const FontGlyph &glyph, int size, Outline outline)
{
	const std::uint64_t key = std::uint64_t(glyph.id) << 32 | std::uint64_t(size) << 8 | std::uint64_t(outline);
	auto [place, isNew] = mLetters.try_emplace(key);
	if (isNew) {
		Font::Painted painted = Font::Get().Paint(glyph, size);
		if (outline != Outline::None)
			painted = glyph.isPicture ? Font::Painted() : Outlined(painted, outline, size);
		if (!painted.pixels.Empty())
			place->second = Place(painted.pixels, painted.left, painted.top);
	}
	return place->second;
}

LetterPages::Letter LetterPages::Place(const Pixels &pixels, int left, int top)
{
	const int width = std::min(pixels.width, PageSize), height = std::min(pixels.height, PageSize);
	if (mX + width > PageSize) {
		mX = 0;
		mY += mRowHeight + 1;
		mRowHeight = 0;
	}
	if (mPages.empty() || mY + height > PageSize) {
		mPages.push_back(Texture::FromPixels(
			"letters", {PageSize, PageSize, std::vector<std::uint32_t>(std::size_t(PageSize) * PageSize)}));
		mX = mY = mRowHeight = 0;
	}
	TextureImage *page = mPages.back().Image();
	Pixels &target = page->Change(mY, height);
	for (int y = 0; y < height; y++)
		std::copy_n(
			&pixels.data[std::size_t(y) * pixels.width], width, &target.data[std::size_t(mY + y) * PageSize + mX]);

	constexpr float unit = 1.f / PageSize;
	Letter letter{page, {mX * unit, 1 - (mY + height) * unit, (mX + width) * unit, 1 - mY * unit},
		{float(left), float(top - height), float(left + width), float(top)}};
	mX += width + 1;
	mRowHeight = std::max(mRowHeight, height);
	return letter;
}
