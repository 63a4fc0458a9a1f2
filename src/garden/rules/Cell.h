#pragma once

#include <compare>

// A place on the board: column and row, both from 0. On the screen, column 0 is at the right and row 0 at the top.
struct Cell {
	int x = 0;
	int y = 0;

	auto operator<=>(const Cell &) const = default;
	Cell operator+(Cell other) const { return {x + other.x, y + other.y}; }
};

// The cells that something covers, from its anchor on towards higher columns and rows.
struct Area {
	Cell anchor;
	int width = 1;
	int height = 1;

	bool operator==(const Area &) const = default;
	bool Contains(Cell cell) const { return Overlaps({cell}); }
	bool Overlaps(const Area &other) const
	{
		return anchor.x < other.anchor.x + other.width && other.anchor.x < anchor.x + width &&
			   anchor.y < other.anchor.y + other.height && other.anchor.y < anchor.y + height;
	}
	// Overlapping or sharing an edge; a corner alone does not count.
	bool Touches(const Area &other) const
	{
		return Overlaps({{other.anchor.x - 1, other.anchor.y}, other.width + 2, other.height}) ||
			   Overlaps({{other.anchor.x, other.anchor.y - 1}, other.width, other.height + 2});
	}
};
