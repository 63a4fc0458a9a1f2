#pragma once

#include <string>
#include <string_view>
#include <vector>

// One number for each cell of a board, row by row.
struct LayerGrid {
	int width = 0;
	int height = 0;
	std::vector<int> cells;

	int &At(int x, int y) { return cells[y * width + x]; }
	int At(int x, int y) const { return cells[y * width + x]; }
};

// A layer as text: cells separated by commas, rows by line feeds.
std::string EncodeMapInfoToString(const LayerGrid &layer);
// The text gives the size; commas at the end of a row and line feeds at the end of the text do not count. A FormatError
// when rows differ in length or something is no number.
LayerGrid DecodeStringToMapInfo(std::string_view text);

// How the server keeps a layer of a board: its text, packed.
std::string PackLayer(const LayerGrid &layer);
// A FormatError when the layer does not unpack, has another size, or holds something that is no number. Empty bytes
// give an empty grid: the layer was never saved.
LayerGrid UnpackLayer(std::string_view packed, int width, int height);
