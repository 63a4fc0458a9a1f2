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

// A layer as text: cells apart by commas, and rows by line feeds.
std::string EncodeMapInfoToString(const LayerGrid &layer);
// As large as its text. Commas at the end of a row and line feeds at the end of all are none. A FormatError when rows
// differ or something is no number.
LayerGrid DecodeStringToMapInfo(std::string_view text);

// How the server keeps a layer of a board: its text, packed.
std::string PackLayer(const LayerGrid &layer);
// All of it is checked before anything is used: what does not unpack, is of another size, or holds something that is no
// number is a FormatError. Empty bytes are an empty grid, a layer that was never saved.
LayerGrid UnpackLayer(std::string_view packed, int width, int height);
