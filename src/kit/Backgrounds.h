#pragma once

#include "engine/Renderer.h"
#include "kit/MapCell.h"

#include <set>
#include <string_view>
#include <vector>

class BlockMap;

// One picture that lies behind all the cells it covers and goes on from each to the next.
class BackgroundEntry : public Renderer {
public:
	Vec2 tiling{1, 1}; // how often the picture repeats in a cell

	bool IsEmpty() const { return backgroundElements.empty(); }

protected:
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;

private:
	friend class Backgrounds;
	Rect AreaOf(const MapCell &cell) const;

	std::set<MapCell> backgroundElements; // as they counted when the map began
	Ref<BlockMap> mMap;

	DESCRIBED(BackgroundEntry, Renderer)
};

// What lies behind the blocks of a map. A background is named like the texture of its material, and a cell belongs to
// one at most.
class Backgrounds {
public:
	explicit Backgrounds(BlockMap &map) : mMap(map) {}

	// A name that is there already is refused with a line in the log.
	void AddBackground(const Material &material);
	void RemoveBackground(); // all of them
	void RemoveBackground(std::string_view name);

	// None where there is no such background, or none behind the cell.
	Ref<BackgroundEntry> GetBackgroundEntryForName(std::string_view name) const;
	Ref<BackgroundEntry> GetBackgroundEntryFor(const MapCell &cell) const;
	bool HasBackgroundEntryFor(std::string_view name) const { return bool(GetBackgroundEntryForName(name)); }
	bool IsBackgroundEmpty(std::string_view name) const;
	// The background of the same name looks like this from now on.
	void SetBackgroundMaterial(const Material &material);

	// Cells leave the background that they had.
	void AddEntryToBackground(const std::vector<MapCell> &cells, std::string_view name);
	Ref<BackgroundEntry> RemoveFromBackground(const MapCell &cell);
	// The cells around one that a background may go on into.
	std::vector<MapCell> GetSurroundingCoordinates(const MapCell &cell) const;

	int backgroundDepth = 0; // of the cells that have such surroundings

private:
	BlockMap &mMap;
	std::vector<Ref<BackgroundEntry>> mEntries;
};
