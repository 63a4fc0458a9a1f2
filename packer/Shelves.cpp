#include "packer/Shelves.h"

#include <algorithm>
#include <numeric>

namespace packer {

namespace {
// The outermost pixels are repeated around each picture, so that a stretched one takes no colour from its neighbour.
constexpr int margin = 2;
constexpr int sheetWidth = WidestOnShelf + 2 * margin;

void Lay(Picture &sheet, const Picture &picture, int left, int top)
{
	for (int y = -margin; y < picture.Height() + margin; y++)
		for (int x = -margin; x < picture.Width() + margin; x++)
			sheet.At(left + x, top + y) =
				picture.At(std::clamp(x, 0, picture.Width() - 1), std::clamp(y, 0, picture.Height() - 1));
}
}

Picture LayOnShelves(const std::vector<NamedPicture> &pictures, SpriteAtlas &atlas)
{
	std::vector<int> order(pictures.size());
	std::iota(order.begin(), order.end(), 0);
	std::stable_sort(order.begin(), order.end(),
		[&](int one, int other) { return pictures[one].picture->Height() > pictures[other].picture->Height(); });

	int x = 0, y = 0, shelfHeight = 0;
	atlas.sprites.resize(pictures.size());
	for (int i : order) {
		const NamedPicture &entry = pictures[i];
		int width = entry.picture->Width() + 2 * margin, height = entry.picture->Height() + 2 * margin;
		if (x + width > sheetWidth) {
			x = 0;
			y += shelfHeight;
			shelfHeight = 0;
		}
		atlas.sprites[i] = {entry.name, x + margin, y + margin, entry.picture->Width(), entry.picture->Height(),
			entry.left, entry.right, entry.top, entry.bottom};
		shelfHeight = std::max(shelfHeight, height);
		x += width;
	}
	Picture sheet(sheetWidth, y + shelfHeight);
	for (std::size_t i = 0; i < pictures.size(); i++)
		Lay(sheet, *pictures[i].picture, atlas.sprites[i].x, atlas.sprites[i].y);
	return sheet;
}

}
