#include "garden/LayerText.h"

#include "core/ZipHelper.h"
#include "engine/FormatError.h"

#include <algorithm>
#include <charconv>

namespace {
// Bytes of text. A layer that decompresses to more is refused as damaged.
constexpr std::size_t LongestLayer = 1 << 20;

LayerGrid Read(std::string_view text, int width, int height)
{
	const char *next = text.data(), *const end = next + text.size();
	LayerGrid layer{width, height, {}};
	layer.cells.reserve(std::min(std::size_t(width) * height, text.size())); // a damaged text may claim more
	for (int y = 0; y < height; y++) {
		for (int x = 0; x < width; x++) {
			int number = 0;
			const auto [stop, error] = std::from_chars(next, end, number);
			const bool isRowOver = stop == end || *stop == '\n';
			if (error != std::errc() || (isRowOver ? x + 1 < width : *stop != ','))
				throw FormatError(
					"a layer of the board is damaged at column " + std::to_string(x) + " of row " + std::to_string(y));
			layer.cells.push_back(number);
			next = stop + !isRowOver;
		}
		next = std::find_if(next, end, [](char letter) { return letter != ','; });
		if (next != end && *next != '\n')
			throw FormatError("a layer of the board is too wide in row " + std::to_string(y));
		next += next != end;
	}
	if (std::any_of(next, end, [](char letter) { return letter != '\n'; }))
		throw FormatError("a layer of the board has too many rows");
	return layer;
}
}

std::string EncodeMapInfoToString(const LayerGrid &layer)
{
	std::string text;
	text.reserve(layer.cells.size() * 4);
	for (int y = 0; y < layer.height; y++) {
		if (y)
			text += '\n';
		for (int x = 0; x < layer.width; x++) {
			if (x)
				text += ',';
			text += std::to_string(layer.At(x, y));
		}
	}
	return text;
}

LayerGrid DecodeStringToMapInfo(std::string_view text)
{
	text = text.substr(0, text.find_last_not_of('\n') + 1);
	std::string_view row = text.substr(0, text.find('\n'));
	row = row.substr(0, row.find_last_not_of(',') + 1);
	if (row.empty())
		return {};
	return Read(text, std::ranges::count(row, ',') + 1, std::ranges::count(text, '\n') + 1);
}

std::string PackLayer(const LayerGrid &layer)
{
	return ZipHelper::ZipString(EncodeMapInfoToString(layer));
}

LayerGrid UnpackLayer(std::string_view packed, int width, int height)
{
	if (packed.empty())
		return {};
	const std::string text = Gunzip(packed, LongestLayer);
	if (text.empty())
		return {};
	return Read(text, width, height);
}
