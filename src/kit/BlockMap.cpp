#include "kit/BlockMap.h"

#include "engine/Log.h"
#include "engine/World.h"
#include "kit/MapChunk.h"
#include "kit/QuilletFunctionalOverlay.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBE(BlockMap, chunkWidth, chunkHeight, tileScale, growthAxis, editorMap, hasBeenPublished)

namespace {
// Divides, and rounds down even below 0.
int Divide(int number, int by)
{
	return number >= 0 ? number / by : -((by - 1 - number) / by);
}
}

template <class Visit>
void BlockMap::ForEachChunk(Visit visit) const
{
	for (int y = 0; y < currentHeight; y++)
		for (int x = 0; x < currentWidth; x++)
			if (const ChunkSet *set = GetNodeAt(x, y))
				for (const auto &[depth, chunk] : set->Chunks())
					visit(*chunk);
}

void BlockMap::OnCreated()
{
	for (const Ref<MapChunk> &chunk : GetObject().GetAllBelow<MapChunk>(true))
		Adopt(*chunk, chunk->GetX(), chunk->GetY(), chunk->GetDepth());
	ForEachChunk([](MapChunk &chunk) { chunk.BindAllBlocksToMap(); });
	if (editorMap && !hasBeenPublished) {
		ShowAllLayers();
		CleanMap();
	}
	OnInitializeMap();
}

bool BlockMap::IsWithinMapBounds(const MapCell &cell) const
{
	const int left = editorMap ? chunkWidth : 0, above = editorMap ? chunkHeight : 0;
	return cell.x >= left && cell.x < GetMapWidth() - left && cell.y >= above && cell.y < GetMapHeight() - above &&
		   cell.depth >= mapLowerDepth && cell.depth <= mapUpperDepth;
}

MapCell BlockMap::ChunkOf(const MapCell &cell) const
{
	return {Divide(cell.x, chunkWidth), Divide(cell.y, chunkHeight), cell.depth};
}

Ref<MapChunk> BlockMap::GetChunkForBlockCoordinate(const MapCell &cell) const
{
	const MapCell chunk = ChunkOf(cell);
	return GetChunkAt(chunk.x, chunk.y, chunk.depth);
}

Ref<Block> BlockMap::GetBlockAt(const MapCell &cell) const
{
	const Ref<MapChunk> chunk = GetChunkForBlockCoordinate(cell);
	return chunk ? chunk->GetBlockAtChunkCoord(cell.x % chunkWidth, cell.y % chunkHeight) : nullptr;
}

void BlockMap::SetBlockAt(const MapCell &cell, const Ref<Block> &block)
{
	const Ref<MapChunk> chunk = GetChunkForBlockCoordinate(cell);
	if (!chunk)
		return;
	HandOverData(cell, block);
	chunk->SetBlockAt(cell.x % chunkWidth, cell.y % chunkHeight, block);
	if (block)
		block->BindToMap(cell.x, cell.y, cell.depth, this);
}

void BlockMap::HandOverData(const MapCell &cell, const Ref<Block> &block)
{
	const Ref<Block> before = GetBlockAt(cell);
	if (!functionalOverlay || !before)
		return;
	const Ref<QuilletFunctionalObject> data = functionalOverlay->GetDataAt(cell);
	if (!data)
		return;
	if (block && block->GetObject().Name() == before->GetObject().Name()) {
		data->SetParentBlock(block);
		return;
	}
	functionalOverlay->RemoveDataAt(cell);
	DestroyNow(Ref<Object>(data->GetObject()));
}

bool BlockMap::IsFilled(const MapCell &cell) const
{
	const Ref<Block> block = GetBlockAt(cell);
	return block && !block->isNullBlock && !block->actAsEmptyBlock;
}

bool BlockMap::IsWalkable(int x, int y, int z, bool pathOverAllBlocks) const
{
	const Ref<MapChunk> chunk = GetChunkForBlockCoordinate({x, y, z});
	return chunk && chunk->Editor_IsInitialized() && (pathOverAllBlocks || !IsFilled({x, y, z}));
}

BlockNeighbours BlockMap::GetBlockStateFor(int x, int y, int depth, bool isEmpty) const
{
	BlockNeighbours state{};
	for (int column = 0; column < 3; column++)
		for (int row = 0; row < 3; row++) {
			const MapCell cell{x - 1 + column, y - 1 + row, depth};
			const bool isOutside = cell.x < 0 || cell.y < 0 || cell.x >= GetMapWidth() || cell.y >= GetMapHeight();
			state[column][row] = isOutside || IsFilled(cell) != isEmpty;
		}
	return state;
}

void BlockMap::PrintState(const BlockNeighbours &state)
{
	std::string text;
	for (int row = 0; row < 3; row++) {
		for (int column = 0; column < 3; column++)
			text += state[column][row] ? "True," : "False,";
		text += '\n';
	}
	LogInfo(text);
}

void BlockMap::RefreshMap()
{
	ForEachChunk([](MapChunk &chunk) { chunk.RefreshChunk(); });
}

Vec3 BlockMap::GetMathematicalPosition(const MapCell &cell) const
{
	const MapCell place = cell - mAdded;
	const bool isUp = growthAxis == GrowthAxis::Up;
	const float rowSize = isUp ? tileScale.y : tileScale.z, depthSize = isUp ? tileScale.z : tileScale.y;
	const float across = tileScale.x * (chunkWidth / 2.0f - (place.x + 0.5f));
	const float down = rowSize * (chunkHeight / 2.0f - (place.y + 0.5f));
	const float deep = depthSize * place.depth;
	return isUp ? Vec3(across, down, deep) : Vec3(across, deep, down);
}

MapCell BlockMap::GetMathematicalCoordinates(Vec3 globalPosition) const
{
	// The offset from the centre of the first cell, in cells.
	const Vec3 way = (GetObject().ToLocal(globalPosition) - GetMathematicalPosition(mAdded)) / tileScale;
	auto nearest = [](float number) { return int(std::floor(number + 0.5f)); };
	const bool isUp = growthAxis == GrowthAxis::Up;
	return mAdded + MapCell{nearest(-way.x), nearest(isUp ? -way.y : -way.z), nearest(isUp ? way.z : way.y)};
}

Ref<MapChunk> BlockMap::GetChunkAt(int x, int y, int depth, bool getClosest) const
{
	const ChunkSet *set = GetNodeAt(x, y);
	return set ? set->GetChunkAt(depth, getClosest) : nullptr;
}

void BlockMap::Editor_AddChunkAt(int x, int y, int depth, const MapChunk &chunkPrefab)
{
	if (GetChunkAt(x, y, depth))
		return;
	const Ref<Object> chunk = Copy(Ref<Object>(chunkPrefab.GetObject()));
	Adopt(*chunk->Get<MapChunk>(), x, y, depth);
}

void BlockMap::Adopt(MapChunk &chunk, int x, int y, int depth)
{
	ChunkSet *set = GetNodeAt(x, y);
	if (!set)
		set = &AddNodeAt(std::make_unique<ChunkSet>(), x, y);
	const MapCell added{std::max(-x, 0), std::max(-y, 0)};
	mAdded = mAdded + MapCell{added.x * chunkWidth, added.y * chunkHeight};
	chunk.Editor_Activate(*this, x + added.x, y + added.y, depth);
	if (!set->AddChunkAt(chunk, depth))
		return;
	chunk.SetCoordinates(x + added.x, y + added.y);
	mapLowerDepth = std::min(mapLowerDepth, depth);
	mapUpperDepth = std::max(mapUpperDepth, depth);
}

void BlockMap::Editor_InitializeChunkAt(int x, int y, int depth, std::vector<Ref<Block>> blocks)
{
	const Ref<MapChunk> chunk = GetChunkAt(x, y, depth);
	if (!chunk)
		return;
	chunk->Editor_InitializeChunk(std::move(blocks));
	chunk->BindAllBlocksToMap();
}

void BlockMap::RemoveChunkAt(int x, int y, int depth)
{
	if (ChunkSet *set = GetNodeAt(x, y))
		set->RemoveChunkAt(depth);
}

void BlockMap::ShowLayer(int layer)
{
	ForEachChunk([layer](MapChunk &chunk) { chunk.GetObject().SetActive(chunk.GetDepth() == layer); });
}

void BlockMap::ShowAllLayers()
{
	ForEachChunk([](MapChunk &chunk) { chunk.GetObject().SetActive(true); });
}

void BlockMap::CleanMap()
{
	ForEachChunk([](MapChunk &chunk) { chunk.CleanChunk(); });
}

QuilletFunctionalOverlay &BlockMap::AddFunctionalOverlay()
{
	if (functionalOverlay)
		LogWarning("A functional overlay is already present.");
	else
		functionalOverlay = GetObject().GetOrAdd<QuilletFunctionalOverlay>();
	return *functionalOverlay;
}
