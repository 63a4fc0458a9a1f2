#include "packer/ContactSheet.h"

#include "packer/Glyphs.h"
#include "packer/MapGround.h"
#include "packer/PictureBook.h"

#include <fstream>

namespace packer {

void WriteContactSheet(const std::filesystem::path &source, const std::string &wanted, const std::filesystem::path &png)
{
	constexpr int sheetWidth = 1400, gap = 12, captionHeight = 16;
	PictureBook book(source / "pictures");
	Picture sheet(sheetWidth, 1800);
	sheet.Draw(Box(0, 0, sheetWidth, sheet.Height(), 0), {{0.56f, 0.76f, 0.42f, 1}, {0.56f, 0.76f, 0.42f, 1}});
	int x = gap, y = gap, rowHeight = 0;
	for (const auto &entry : book.Entries()) {
		if (entry->file.find(wanted) == std::string::npos && entry->name.find(wanted) == std::string::npos)
			continue;
		book.Recipe(*entry);
		Picture picture = book.Draw(*entry);
		if (x + picture.Width() + gap > sheetWidth) {
			x = gap;
			y += rowHeight + gap;
			rowHeight = 0;
		}
		if (y + picture.Height() + captionHeight > sheet.Height())
			break;
		sheet.Draw(picture, {.x = x + picture.Width() / 2.0f,
								.y = y + picture.Height() / 2.0f,
								.width = float(picture.Width()),
								.height = float(picture.Height())});
		Picture caption = WhiteText(entry->name, 10);
		sheet.Draw(caption, {.x = x + caption.Width() / 2.0f,
								.y = y + picture.Height() + 8.0f,
								.width = float(caption.Width()),
								.height = float(caption.Height())});
		rowHeight = std::max(rowHeight, picture.Height() + captionHeight);
		x += std::max(picture.Width(), caption.Width()) + gap;
	}
	Picture cut(sheetWidth, std::min(sheet.Height(), y + rowHeight + gap));
	cut.Draw(sheet,
		{.x = sheetWidth / 2.0f, .y = sheet.Height() / 2.0f, .width = sheetWidth, .height = float(sheet.Height())});
	std::ofstream(png, std::ios::binary) << cut.ToPng();
}

void WriteMapSheet(const std::filesystem::path &source, const std::string &name, const std::filesystem::path &png)
{
	PictureBook book(source / "pictures");
	MapDesign map(source / "maps" / (name + ".txt"));
	Picture sheet = MapGround(map, book).Paint();
	constexpr float scale = MapGround::CellSize / 128.0f;
	for (int row = 0; row < map.Height(); row++) {
		for (int column = map.Width() - 1; column >= 0; column--) {
			std::string element = "element_" + std::to_string(map.At(MapDesign::Elements, column, row));
			if (!book.Has(element))
				continue;
			Picture picture = book.Draw(element, 1);
			int cells = picture.Width() / 128;
			float right = (map.Width() - column) * MapGround::CellSize;
			float bottom = (row + cells) * MapGround::CellSize;
			sheet.Draw(picture, {.x = right - picture.Width() * scale / 2,
									.y = bottom - picture.Height() * scale / 2,
									.width = picture.Width() * scale,
									.height = picture.Height() * scale});
		}
	}
	std::ofstream(png, std::ios::binary) << sheet.ToPng();
}

}
