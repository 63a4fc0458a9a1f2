#pragma once

#include "packer/MapDesign.h"
#include "packer/PictureBook.h"

namespace packer {

// Paints the land of a map: meadow in squares where something can stand, water elsewhere, and a beach between them. The
// shore follows the map by itself.
class MapGround {
public:
	static constexpr int CellSize = 64; // pixels

	MapGround(const MapDesign &map, const PictureBook &book);

	// Everything but the map itself that the look of the ground depends on.
	static std::string Recipe(const MapDesign &map, const PictureBook &book);

	Picture Paint() const;

private:
	static constexpr int Steps = 8; // points a cell at which the shore is known

	bool IsLand(int x, int y) const;
	// 1 far inside the land, 0 far out on the water, 0.5 at the edge of the cells.
	float Height(float x, float y) const;
	// At a point of the map, in cells from the upper left corner.
	Pixel ColorAt(float x, float y) const;

	const MapDesign &mMap;
	const PictureBook &mBook;
	Picture mHeights;
};

}
