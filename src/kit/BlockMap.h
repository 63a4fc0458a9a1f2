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

// A map of walls that grows as it is built on. Its blocks lie in chunks; what a block looks like follows from the
// blocks around it. The first column is on the left for a camera that looks along -z, and the first row on top.
// Building and digging is in BlockUtilities.h. The boards of the game are not made of this.
class BlockMap : public BlockSurroundings, public ExpandingMap, public IPathMap {
public:
	// Set before the first chunk comes.
	int chunkWidth = 5; // in cells
	int chunkHeight = 5;
	Vec3 tileScale{1}; // of a cell
	GrowthAxis growthAxis = GrowthAxis::Up;
	// Laid out by hand, with a ring of chunks around it that is not played on. Until it is published it is shown whole
	// and cleaned when it begins.
	bool editorMap = true;
	bool hasBeenPublished = false;

	int mapLowerDepth = 0; // where chunks have been
	int mapUpperDepth = 0;

	// Cells. Where there is no chunk, there is no block, and none can be set.
	int GetMapWidth() const override { return currentWidth * chunkWidth; }
	int GetMapHeight() const override { return currentHeight * chunkHeight; }
	bool IsWithinMapBounds(const MapCell &cell) const;
	Ref<Block> GetBlockAt(const MapCell &cell) const;
	// The block that was there leaves the map. What the overlay knows of the cell stays when the new one is of the same
	// name.
	void SetBlockAt(const MapCell &cell, const Ref<Block> &block);
	// Whether there is a real block, neither a placeholder nor one that acts as if it was empty.
	bool IsFilled(const MapCell &cell) const;
	bool IsWalkable(int x, int y, int z, bool pathOverAllBlocks) const override;
	BlockNeighbours GetBlockStateFor(int x, int y, int depth, bool isEmpty) const override;
	static void PrintState(const BlockNeighbours &state); // into the log, row by row
	void RefreshMap();

	// The middle of a cell in the map's own space, and the cell at a place of the world, also beyond the edges.
	Vec3 GetMathematicalPosition(const MapCell &cell) const;
	MapCell GetMathematicalCoordinates(Vec3 globalPosition) const;

	// Chunks, by their place among the chunks.
	MapCell ChunkOf(const MapCell &cell) const;
	Ref<MapChunk> GetChunkAt(int x, int y, int depth, bool getClosest = false) const;
	Ref<MapChunk> GetChunkForBlockCoordinate(const MapCell &cell) const;
	// Adds a copy of the template. To the left of all others or above them, it moves their cells to higher numbers.
	void Editor_AddChunkAt(int x, int y, int depth, const MapChunk &chunkPrefab);
	void Editor_InitializeChunkAt(int x, int y, int depth, std::vector<Ref<Block>> blocks);
	void RemoveChunkAt(int x, int y, int depth); // its object stays

	void ShowLayer(int layer); // and no other
	void ShowAllLayers();
	void CleanMap();

	Backgrounds backgrounds{*this};
	// The columns on the left and the rows above that have been added since the map began.
	const MapCell &Added() const { return mAdded; }

	// What the game knows of cells besides their blocks. There is only one.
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
