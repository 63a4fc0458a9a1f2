#pragma once

#include "engine/Component.h"
#include "garden/rules/Land.h"

#include <string_view>

class PlayerMap;
class TileMapEdit;

// Something that lies over single cells of the board: clouds, mist, fog. Each is a child named by its cell, "x_y".
class LandCover : public Component {
public:
	// What stands on the ground follows when that changes.
	void LieOver(const Ref<TileMapEdit> &elements) { mElements = elements; }
	// None where nothing lies.
	Ref<Object> At(Cell cell) const;

protected:
	void Clear();
	// A copy of a template, over the cell and a little above it if wanted.
	Ref<Object> Put(const Land &land, Cell cell, std::string_view asset, float height = 0);
	Ref<Object> PutCloud(const Land &land, Cell cell);
	// Over land that the player may open.
	void PutMist(const Land &land, Cell cell);
	// The cloud moves in its own way, and goes after some seconds. From now on its cell has none.
	void Dissolve(Cell cell, float seconds);

	Ref<TileMapEdit> mElements;

	DESCRIBED(LandCover, Component)
};
