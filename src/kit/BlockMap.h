#pragma once

#include "kit/Backgrounds.h"
#include "kit/ExpandingMap.h"
#include "kit/MapCell.h"
#include "kit/PathFinding.h"
#include "tilemap/Block.h"
#include "tilemap/BlockSurroundings.h"

#include <string>

class MapChunk;
class QuilletFunctionalOverlay;

// Which way the rows of a map go: down a wall, or over the ground.
enum class GrowthAxis { Up, Forward };
template <>
struct EnumNames<GrowthAxis> {
	static constexpr std::string_view names[] = {"up", "forward"};
};

// A map of walls: a grid of blocks that grows as it is built on. The blocks lie in chunks, and how a block looks
// depends on the blocks around it. A camera that looks along -z has the first column on the left and the first row on
// top. BlockUtilities.h has the functions that build and dig. The boards of the game do not use this class.
class BlockMap : public BlockSurroundings, public ExpandingMap, public IPathMap {
public:
	// These four must be set before the first chunk is added.
	int chunkWidth = 5; // in cells
	int chunkHeight = 5;
	Vec3 tileScale{1}; // the size of a cell
	GrowthAxis growthAxis = GrowthAxis::Up;
	// Whether the map was laid out by hand. It then has a border of chunks that are not played on; and until
	// `hasBeenPublished` is set, all its layers are shown and cleaned when it is created.
	bool editorMap = true;
	bool hasBeenPublished = false;

	// The range of depths at which there have been chunks.
	int mapLowerDepth = 0;
	int mapUpperDepth = 0;

	// Width and height are in cells. A cell that belongs to no chunk has no block, and SetBlockAt does nothing there.
	int GetMapWidth() const override { return currentWidth * chunkWidth; }
	int GetMapHeight() const override { return currentHeight * chunkHeight; }
	bool IsWithinMapBounds(const MapCell &cell) const;
	Ref<Block> GetBlockAt(const MapCell &cell) const;
	// Replaces the block of a cell; the old block leaves the map. The cell's data in the functional overlay is kept
	// when the new block has the same name, and destroyed otherwise.
	void SetBlockAt(const MapCell &cell, const Ref<Block> &block);
	// Whether the cell has a real block: neither a placeholder nor one that acts as if it was empty.
	bool IsFilled(const MapCell &cell) const;
	bool IsWalkable(int x, int y, int z, bool pathOverAllBlocks) const override;
	BlockNeighbours GetBlockStateFor(int x, int y, int depth, bool isEmpty) const override;
	static void PrintState(const BlockNeighbours &state); // logs the state row by row
	void RefreshMap();

	// GetMathematicalPosition returns the centre of a cell in the map's local space, GetMathematicalCoordinates the
	// cell at a position in the world. Both also work beyond the edges of the map.
	Vec3 GetMathematicalPosition(const MapCell &cell) const;
	MapCell GetMathematicalCoordinates(Vec3 globalPosition) const;

	// Chunks have coordinates of their own, in chunks: ChunkOf returns those of the chunk to which a cell belongs.
	MapCell ChunkOf(const MapCell &cell) const;
	Ref<MapChunk> GetChunkAt(int x, int y, int depth, bool getClosest = false) const;
	Ref<MapChunk> GetChunkForBlockCoordinate(const MapCell &cell) const;
	// Adds a copy of the template at a place among the chunks. A negative `x` or `y` makes the map grow to the left
	// or above, which moves all its cells to higher numbers.
	void Editor_AddChunkAt(int x, int y, int depth, const MapChunk &chunkPrefab);
	void Editor_InitializeChunkAt(int x, int y, int depth, std::vector<Ref<Block>> blocks);
	void RemoveChunkAt(int x, int y, int depth); // the chunk's object is not destroyed

	void ShowLayer(int layer); // hides all other layers
	void ShowAllLayers();
	void CleanMap();

	Backgrounds backgrounds{*this};
	// Returns how many columns on the left and rows above have been added since the map was made.
	const MapCell &Added() const { return mAdded; }

	// Adds the overlay that holds the game's data about cells. A second call logs a warning and returns the same
	// overlay.
	QuilletFunctionalOverlay &AddFunctionalOverlay();
	Ref<QuilletFunctionalOverlay> functionalOverlay;

protected:
	void OnCreated() override;
	virtual void OnInitializeMap() {}

private:
	template <class Visit>
	void ForEachChunk(Visit visit) const;
	void Adopt(MapChunk &chunk, int x, int y, int depth);
	void HandOverData(const MapCell &cell, const Ref<Block> &block);

	MapCell mAdded;

	DESCRIBED(BlockMap, BlockSurroundings)
};
