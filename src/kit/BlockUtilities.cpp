#include "kit/BlockUtilities.h"

#include "engine/Random.h"
#include "engine/World.h"
#include "engine/input/Collider.h"
#include "kit/MapChunk.h"
#include "tilemap/OrientedBlock.h"

namespace {
template <class Visit>
void ForEachCell(const BlockMap &map, Visit visit)
{
	for (int depth = map.mapLowerDepth; depth <= map.mapUpperDepth; depth++)
		for (int x = 0; x < map.GetMapWidth(); x++)
			for (int y = 0; y < map.GetMapHeight(); y++)
				visit(MapCell{x, y, depth});
}

// Adds the chunk of a cell if it is missing. If that moves the cells of the map to higher numbers, `cell` is adjusted.
void MakeChunk(BlockMap &map, MapCell &cell)
{
	if (map.GetChunkForBlockCoordinate(cell))
		return;
	const MapCell place = map.ChunkOf(cell), before = map.Added();
	Object &object = NewObject("MapChunk");
	map.Editor_AddChunkAt(place.x, place.y, place.depth, object.Add<MapChunk>());
	DestroyNow(Ref<Object>(object));
	cell = cell + map.Added() - before;
	map.GetChunkForBlockCoordinate(cell)->Editor_InitializeChunk({});
}
}

BlockMap &BlockUtilities::CreateBlockMap(const Plan &plan)
{
	auto &map = NewObject(plan.mapName).Add<BlockMap>();
	map.tileScale = plan.tileScale;
	map.chunkWidth = plan.chunkWidth;
	map.chunkHeight = plan.chunkHeight;
	map.growthAxis = plan.growthAxis;
	map.editorMap = false;
	map.hasBeenPublished = true;
	return map;
}

Ref<Block> BlockUtilities::CopyBlock(BlockMap &map, const Ref<Block> &prefab)
{
	if (!prefab)
		return nullptr;
	const Ref<Object> object = map.pool.Instantiate(prefab->GetObject());
	object->SetActive(true);
	return object->Get<Block>();
}

Ref<Block> BlockUtilities::GetEmptyBlock(BlockMap &map)
{
	if (const Ref<Object> waiting = map.pool.IsPoolingEnabled() ? map.pool.Instantiate("Void") : nullptr)
		return waiting->Get<Block>();
	Object &object = NewObject("Void");
	auto &block = object.Add<OrientedBlock>();
	block.actAsEmptyBlock = true;
	block.isNullBlock = true;
	auto &collider = object.Add<BoxCollider>();
	collider.isTrigger = true;
	collider.SetSize(map.tileScale);
	return block;
}

void BlockUtilities::AddBlockToMap(BlockMap &map, Ref<Block> block, MapCell cell, const Placing &placing)
{
	if (!block && placing.addEmptyWhenNull)
		block = GetEmptyBlock(map);
	MakeChunk(map, cell);
	if (block && placing.variation > 0)
		block->SetVariant(placing.variation);
	map.SetBlockAt(cell, block);
	if (block && placing.randomise)
		block->RandomiseVariant();
	if (placing.refreshUponAddition)
		RefreshBlock(map, cell);
	if (!block || block->retainCollider)
		return;
	if (const Ref<Collider> collider = block->GetObject().Get<Collider>()) {
		collider->isTrigger = placing.addEmptyWhenNull;
		collider->SetEnabled(placing.addEmptyWhenNull);
	}
}

void BlockUtilities::RemoveBlockFromMap(BlockMap &map, const MapCell &cell, bool addEmptyBlock)
{
	map.SetBlockAt(cell, addEmptyBlock && map.GetChunkForBlockCoordinate(cell) ? GetEmptyBlock(map) : nullptr);
}

void BlockUtilities::SetBlockVariant(BlockMap &map, const MapCell &cell, int variation)
{
	const Ref<Block> block = map.GetBlockAt(cell);
	if (!block)
		return;
	block->SetVariant(variation);
	RefreshBlock(map, cell);
}

void BlockUtilities::RefreshBlock(BlockMap &map, const MapCell &cell)
{
	for (int x = cell.x - 1; x <= cell.x + 1; x++)
		for (int y = cell.y - 1; y <= cell.y + 1; y++)
			if (const Ref<Block> block = map.GetBlockAt({x, y, cell.depth}))
				block->RefreshBlock();
}

void BlockUtilities::RefreshMap(BlockMap &map, bool randomise)
{
	map.RefreshMap();
	if (!randomise)
		return;
	ForEachCell(map, [&map](const MapCell &cell) {
		const Ref<Block> block = map.GetBlockAt(cell);
		if (block && !block->isNullBlock)
			block->RandomiseVariant();
	});
}

std::vector<MapCell> BlockUtilities::GetPath(
	const BlockMap &map, const MapCell &from, const MapCell &to, bool useDiagonals)
{
	return PathFinding::GetPath(from, to, map, {.allowDiagonals = useDiagonals}).value_or(std::vector<MapCell>());
}
