#include "packer/Preview.h"

#include "packer/Glyphs.h"
#include "packer/MapGround.h"
#include "packer/PictureBook.h"
#include "packer/Sound.h"

namespace packer {

namespace {
bool IsWanted(const std::string &name, const std::string &file, const std::string &wanted)
{
	return name.find(wanted) != std::string::npos || file.find(wanted) != std::string::npos;
}

// Whether more than the tip of a leaf touches one side of the picture's border.
bool IsCutOff(const Picture &picture)
{
	const int right = picture.Width() - 1, bottom = picture.Height() - 1;
	int left = 0, top = 0, rightmost = 0, lowest = 0;
	auto isSeen = [&](int x, int y) { return picture.At(x, y).a > 0.1f; };
	for (int y = 0; y <= bottom; y++) {
		left += isSeen(0, y);
		rightmost += isSeen(right, y);
	}
	for (int x = 0; x <= right; x++) {
		top += isSeen(x, 0);
		lowest += isSeen(x, bottom);
	}
	return std::max({left, top, rightmost, lowest}) > 2;
}
}

std::vector<std::string> WritePictureSheet(
	const std::filesystem::path &source, const std::string &wanted, const std::filesystem::path &png)
{
	constexpr int sheetWidth = 1400, gap = 12, captionHeight = 16;
	struct Placed {
		Picture picture;
		int left, top;
	};
	std::vector<Placed> placed;
	std::vector<std::string> cutOff;
	PictureBook book(source / "pictures");
	int x = gap, y = gap, rowHeight = 0;
	for (const auto &entry : book.Entries()) {
		if (!IsWanted(entry->name, entry->file, wanted))
			continue;
		book.Recipe(*entry);
		Picture picture = book.Draw(*entry), caption = WhiteText(entry->name, 10);
		// Papers, buttons and grounds may fill their picture.
		if (entry->isModelled && entry->IsTexture() && IsCutOff(picture))
			cutOff.push_back(entry->name);
		const int width = std::max(picture.Width(), caption.Width()), height = picture.Height();
		if (x + width + gap > sheetWidth) {
			x = gap;
			y += rowHeight + gap;
			rowHeight = 0;
		}
		placed.push_back({std::move(picture), x, y});
		placed.push_back({std::move(caption), x, y + height});
		rowHeight = std::max(rowHeight, height + captionHeight);
		x += width + gap;
	}
	if (placed.empty())
		throw std::runtime_error("no picture and no file is called " + wanted);
	Picture sheet(sheetWidth, y + rowHeight + gap);
	constexpr Pixel meadow = {0.56f, 0.76f, 0.42f, 1};
	sheet.Draw(Box(0, 0, sheetWidth, sheet.Height(), 0), {meadow, meadow});
	for (const Placed &item : placed)
		sheet.Lay(item.picture, item.left, item.top);
	WriteFile(png, sheet.ToPng());
	return cutOff;
}

void WriteMapSheet(const std::filesystem::path &source, const std::string &name, const std::filesystem::path &png)
{
	PictureBook book(source / "pictures");
	MapDesign map(source / "maps" / (name + ".txt"));
	Lands lands(source / "lands.txt", book);
	constexpr int cellSize = 64;
	Picture sheet = MapGround(map, lands, book).Paint(cellSize);
	constexpr float scale = cellSize / 128.0f;
	for (int row = 0; row < map.Height(); row++) {
		for (int column = map.Width() - 1; column >= 0; column--) {
			std::string element = "element_" + std::to_string(map.At(MapDesign::Elements, column, row));
			if (!book.Has(element))
				continue;
			const Picture &picture = book.Draw(element, 1);
			int cells = picture.Width() / 128;
			float right = (map.Width() - column) * cellSize;
			float bottom = (row + cells) * cellSize;
			sheet.Draw(picture, {.x = right - picture.Width() * scale / 2,
									.y = bottom - picture.Height() * scale / 2,
									.width = picture.Width() * scale,
									.height = picture.Height() * scale});
		}
	}
	WriteFile(png, sheet.ToPng());
}

void WriteSounds(const std::filesystem::path &source, const std::string &wanted, const std::filesystem::path &folder)
{
	std::filesystem::create_directories(folder);
	SoundBook book(source / "sounds");
	bool isAny = false;
	for (const auto &entry : book.Entries()) {
		if (!IsWanted(entry->name, entry->place, wanted))
			continue;
		WriteFile(folder / (entry->name + (entry->isMusic ? ".ogg" : ".wav")), book.Play(*entry));
		isAny = true;
	}
	if (!isAny)
		throw std::runtime_error("no sound and no file is called " + wanted);
}

}
