#pragma once

#include "engine/Renderer.h"
#include "kit/MapCell.h"

#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class BlockMap;

// The shape of a background: where its picture lies in its plane, and which part of the picture lies there.
struct BackgroundMesh {
	struct Quad {
		Rect area;
		Rect part; // texture coordinates: 0 to 1 is the whole picture, which repeats beyond

		bool operator==(const Quad &) const = default;
	};
	std::string name;
	std::vector<Quad> quads;
};

// One picture behind a group of cells. It continues from each cell into the next.
class BackgroundEntry : public Renderer {
public:
	Vec2 tiling{1, 1}; // how often the picture repeats in a cell; takes effect when the cells or the material change

	bool IsEmpty() const { return backgroundElements.empty(); }

protected:
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;

private:
	friend class Backgrounds;
	Rect AreaOf(const MapCell &cell) const;
	const BackgroundMesh &Mesh() const;

	// The covered cells, less BlockMap::Added(), so that they stay the same when the map grows.
	std::set<MapCell> backgroundElements;
	// The shape that is drawn: a quad for each cell, or what SetBackgroundMesh has set. Reset when the cells or the
	// material change, and rebuilt by Mesh().
	mutable std::optional<BackgroundMesh> mMesh;
	Ref<BlockMap> mMap;

	DESCRIBED(BackgroundEntry, Renderer)
};

// The backgrounds behind the blocks of a map. Each is named like the texture of its material, and a cell belongs to one
// at most.
class Backgrounds {
public:
	explicit Backgrounds(BlockMap &map) : mMap(map) {}

	// Adds a background without cells. Refuses it, and logs a warning, when there is one of this name already.
	void AddBackground(const Material &material);
	void RemoveBackground(); // removes all backgrounds
	void RemoveBackground(std::string_view name);

	// Both return null when there is no such background.
	Ref<BackgroundEntry> GetBackgroundEntryForName(std::string_view name) const;
	Ref<BackgroundEntry> GetBackgroundEntryFor(const MapCell &cell) const;
	bool HasBackgroundEntryFor(std::string_view name) const { return bool(GetBackgroundEntryForName(name)); }
	bool IsBackgroundEmpty(std::string_view name) const;
	// Replaces the material of the background that is named like the new material's texture.
	void SetBackgroundMaterial(const Material &material);

	// Returns the shape of a background. Returns null, and logs a warning, when there is no such background.
	const BackgroundMesh *GetBackgroundMesh(std::string_view name) const;
	// Replaces the shape of a background until its cells or its material change, and renames the background after the
	// new shape.
	void SetBackgroundMesh(BackgroundMesh mesh, std::string_view name);

	// Puts the cells into this background. A cell leaves the background to which it belonged before.
	void AddEntryToBackground(const std::vector<MapCell> &cells, std::string_view name);
	// Like AddEntryToBackground, but skips cells that are not at the depth `backgroundDepth`.
	void AddToBackground(std::vector<MapCell> cells, std::string_view name);
	Ref<BackgroundEntry> RemoveFromBackground(const MapCell &cell);
	// Returns the neighbours of a cell into which a background may continue.
	std::vector<MapCell> GetSurroundingCoordinates(const MapCell &cell) const;

	int backgroundDepth = 0;

	// Renumbers a list of pieces after the piece `margin` was removed: lowers all numbers from `margin` on by one.
	static void BumpInts(int margin, std::vector<int> &numbers);

private:
	Ref<BackgroundEntry> EntryWithMesh(std::string_view name) const;

	BlockMap &mMap;
	std::vector<Ref<BackgroundEntry>> mEntries;
};
