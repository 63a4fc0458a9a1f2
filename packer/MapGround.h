#pragma once

#include "packer/Chance.h"
#include "packer/Lands.h"
#include "packer/MapDesign.h"

namespace packer {

// Paints the ground of a map: the sea, a beach, and above it the lands in calm squares, with paths, what grows along
// them, and at night the light of lamps. All of it follows from the areas of the map and the looks of the lands.
//
// Points are measured in cells from the upper left corner of the map. What changes slowly is computed for some points
// of each cell only.
class MapGround {
public:
	// The cells of water that are painted all around the map. With them the player can also move the outermost land out
	// from under the buttons of the screen, even in a large window that shows as much of the map as it can.
	static constexpr int Margin = 3;

	MapGround(const MapDesign &map, const Lands &lands, const PictureBook &book);

	// Returns everything that the look of the ground depends on, except the map's areas, as one text (see Workshop).
	static std::string Recipe(const MapDesign &map, const Lands &lands, const PictureBook &book);

	// Paints a part of the map and its margin, given in cells, with `cellSize` pixels a cell. Any number of threads may
	// paint at once.
	Picture Paint(int left, int top, int width, int height, int cellSize) const;
	Picture Paint(int cellSize) const { return Paint(0, 0, mMap.Width(), mMap.Height(), cellSize); }

private:
	// The picture that is being painted, and which part of the map it shows.
	struct Sheet {
		Picture picture;
		float left, top; // in cells
		int cellSize;

		float X(int column) const { return left + (column + 0.5f) / cellSize; }
		float Y(int row) const { return top + (row + 0.5f) / cellSize; }
	};
	static constexpr int Steps = 16; // points a cell

	int AreaAt(int x, int y) const;
	Picture MaskOf(int area) const;

	void FindShore();
	void ColorLands();
	void ColorWater();
	void FindPaths();
	void SowTufts();

	// The pictures below have `Steps` points for each cell, also for those of the margin.
	static float PlaceOf(int point) { return (point + 0.5f) / Steps - Margin; }
	static Pixel Sample(const Picture &map, float x, float y)
	{
		return map.Sample((x + Margin) * Steps, (y + Margin) * Steps);
	}
	static float At(const Picture &map, float x, float y) { return Sample(map, x, y).a; }
	bool IsPaved(float x, float y) const;
	Pixel ColorAt(float x, float y) const;
	Pixel MeadowAt(float x, float y, float height) const;
	// How much lighter or darker a tuft makes this point: up to 1 on a light one, down to -0.7 on a dark one.
	float TuftsAt(float x, float y) const;
	Pixel Paved(const MapDesign::Plaza &plaza, float x, float y, Pixel meadow) const;

	// The following functions draw what lies on the ground, from bottom to top.
	void StrewPlants(Sheet &ground) const;
	void LayPath(Sheet &ground, const MapDesign::Path &path) const;
	void PlantBorders(Sheet &ground) const;
	void LightLamps(Sheet &ground) const;
	void Lay(Sheet &ground, const std::string &picture, Stamp stamp, float scale = 1) const;

	const MapDesign &mMap;
	const Lands &mLands;
	const PictureBook &mBook;
	Picture mHeights; // 1 far inside the land, 0 out on the water, 0.5 at the edge of the cells
	Picture mMeadows; // the colours of the lands; their alpha says how sandy they are
	Picture mWater;
	Picture mPaths; // 0.5 at their edge, more than that inside
	// Three blades of grass. Tufts grow all over a meadow, at most one in each square of a grid.
	struct Tuft {
		float x = 0, y = 0; // its foot
		float size = 0;     // 0 where none grows
		float brightness = 0;
	};
	std::vector<Tuft> mTufts;
	int mTuftColumns = 0;
};

}
