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

// How the server keeps a layer of a board: its numbers as text, cells apart by commas and rows by line feeds, packed.
std::string PackLayer(const LayerGrid &layer);
// All of it is checked before anything is used: what does not unpack, is of another size, or holds something that is no
// number is a FormatError. Empty bytes are an empty grid, a layer that was never saved.
LayerGrid UnpackLayer(std::string_view packed, int width, int height);
