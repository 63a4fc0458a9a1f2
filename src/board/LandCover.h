#pragma once

#include "engine/Component.h"
#include "garden/rules/Land.h"

#include <string_view>

class PlayerMap;
class TileMapEdit;

// Something that lies over single cells of the board: clouds, mist, fog. Each is a child named by its cell, "x_y".
class LandCover : public Component {
public:
	// Sets the elements below the cover, which are redrawn when the cover changes.
	void LieOver(const Ref<TileMapEdit> &elements) { mElements = elements; }
	// Returns the cover of a cell, or null.
	Ref<Object> At(Cell cell) const;

protected:
	void Clear();
	// Covers a cell with a copy of a template, raised by `height`.
	Ref<Object> Put(const Land &land, Cell cell, std::string_view asset, float height = 0);
	Ref<Object> PutCloud(const Land &land, Cell cell);
	// Covers a cell with mist, which lies over land that the player may open.
	void PutMist(const Land &land, Cell cell);
	// Plays the cover's own animation and removes it after some seconds. At() no longer finds it.
	void Dissolve(Cell cell, float seconds);

	Ref<TileMapEdit> mElements;

	DESCRIBED(LandCover, Component)
};
