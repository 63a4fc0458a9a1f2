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
		Rect part; // the whole picture is from 0 to 1, and goes on beyond

		bool operator==(const Quad &) const = default;
	};
	std::string name;
	std::vector<Quad> quads;
};

// One picture that lies behind all the cells it covers and goes on from each to the next.
class BackgroundEntry : public Renderer {
public:
	Vec2 tiling{1, 1}; // how often the picture repeats in a cell, from the next change on

	bool IsEmpty() const { return backgroundElements.empty(); }

protected:
	void OnDraw(const DrawContext &context) override;
	Rect LocalArea() const override;

private:
	friend class Backgrounds;
	Rect AreaOf(const MapCell &cell) const;
	const BackgroundMesh &Mesh() const;

	std::set<MapCell> backgroundElements; // as they counted when the map began
	// A piece for each of them, or what was given in its place; none after a change, until it is asked for.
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

	// The shape of a background, and another one for it, which stays until its cells change. The background then has
	// the name of its new shape. Null and a line in the log where there is no such background.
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
