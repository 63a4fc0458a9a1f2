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
		Rect part; // 0 to 1 is the whole picture, which repeats beyond

		bool operator==(const Quad &) const = default;
	};
	std::string name;
	std::vector<Quad> quads;
};

// One picture that lies behind all the cells it covers and goes on from each to the next.
class BackgroundEntry : public Renderer {
public:
	Vec2 tiling{1, 1}; // pictures in a cell; shown once the cells of the background change

	bool IsEmpty() const { return backgroundElements.empty(); }

protected:
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;

private:
	friend class Backgrounds;
	Rect AreaOf(const MapCell &cell) const;
	const BackgroundMesh &Mesh() const;

	std::set<MapCell> backgroundElements; // without BlockMap::Added, so that they stay the same while the map grows
	// A quad for each cell, or the shape that SetBackgroundMesh has set. Empty after a change, until Mesh makes it
	// anew.
	mutable std::optional<BackgroundMesh> mMesh;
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

	// The shape of a background. SetBackgroundMesh replaces it until the cells of the background change, and renames
	// the background after the new shape. Null and a line in the log where there is no such background.
	const BackgroundMesh *GetBackgroundMesh(std::string_view name) const;
	void SetBackgroundMesh(BackgroundMesh mesh, std::string_view name);

	// Cells leave the background that they had.
	void AddEntryToBackground(const std::vector<MapCell> &cells, std::string_view name);
	// The same, but only for those at the depth of the backgrounds.
	void AddToBackground(std::vector<MapCell> cells, std::string_view name);
	Ref<BackgroundEntry> RemoveFromBackground(const MapCell &cell);
	// The cells around one that a background may go on into.
	std::vector<MapCell> GetSurroundingCoordinates(const MapCell &cell) const;

	int backgroundDepth = 0;

	// Lowers all numbers from the margin on by one, as the piece with that number was removed.
	static void BumpInts(int margin, std::vector<int> &numbers);

private:
	Ref<BackgroundEntry> EntryWithMesh(std::string_view name) const;

	BlockMap &mMap;
	std::vector<Ref<BackgroundEntry>> mEntries;
};
