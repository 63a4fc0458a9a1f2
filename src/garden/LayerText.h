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
// Reads a layer from such a text, which also gives the size. Ignores commas at the end of a row and line feeds at the
// end of the text. Throws a FormatError when rows differ in length or something is no number.
LayerGrid DecodeStringToMapInfo(std::string_view text);

// Returns a layer as the server keeps it: its text, compressed.
std::string PackLayer(const LayerGrid &layer);
// Reads a layer as the server keeps it. Throws a FormatError when it cannot be decompressed, has another size, or holds
// something that is no number. Empty bytes give an empty grid: the layer was never saved.
LayerGrid UnpackLayer(std::string_view packed, int width, int height);
