#include "packer/ContactSheet.h"

#include "packer/Glyphs.h"
#include "packer/PictureBook.h"

#include <fstream>

namespace packer {

void WriteContactSheet(const std::filesystem::path &source, const std::string &wanted, const std::filesystem::path &png)
{
	constexpr int sheetWidth = 1400, gap = 12, captionHeight = 16;
	PictureBook book;
	for (const auto &file : FilesIn(source / "pictures", ".txt"))
		book.Read(file);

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

}
