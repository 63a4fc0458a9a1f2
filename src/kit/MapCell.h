#pragma once

#include <compare>

// A cell of a map of walls: its column, its row, and how deep it lies. Rows count downwards.
struct MapCell {
	int x = 0, y = 0, depth = 0;

	auto operator<=>(const MapCell &) const = default;
	MapCell operator+(const MapCell &other) const { return {x + other.x, y + other.y, depth + other.depth}; }
	MapCell operator-(const MapCell &other) const { return {x - other.x, y - other.y, depth - other.depth}; }
};

// Returns the square of the straight-line distance between two cells.
constexpr int SquaredDistance(const MapCell &one, const MapCell &other)
{
	const MapCell way{one.x - other.x, one.y - other.y, one.depth - other.depth};
	return way.x * way.x + way.y * way.y + way.depth * way.depth;
}
