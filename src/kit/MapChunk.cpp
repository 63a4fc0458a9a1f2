#include "kit/MapChunk.h"

#include "engine/Log.h"
#include "engine/Renderer.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/input/Collider.h"
#include "kit/BlockMap.h"

#include <utility>

DESCRIBE(MapChunk, x, y, depth, chunkPieces)
DESCRIBE(MapGen, iRow, iCol, fCellW, fCellH)

template <class Visit>
void MapChunk::ForEachBlock(Visit visit) const
{
	for (int place = 0; place < int(chunkPieces.size()); place++)
		if (const Ref<Block> block = chunkPieces[place])
			visit(*block, place % parentMap->chunkWidth, place / parentMap->chunkWidth);
}

void MapChunk::Editor_Activate(BlockMap &map, int newX, int newY, int newDepth)
{
	parentMap = map;
	x = newX;
	y = newY;
	depth = newDepth;
	const MapCell first{x * map.chunkWidth, y * map.chunkHeight, depth};
	const MapCell last = first + MapCell{map.chunkWidth - 1, map.chunkHeight - 1};
	Object &object = GetObject();
	object.SetParent(map.GetObject());
	object.SetLocalPosition((map.GetMathematicalPosition(first) + map.GetMathematicalPosition(last)) / 2.0f);
	object.SetLocalAngles({map.growthAxis == GrowthAxis::Up ? 0 : 90, 0, 0});
	if (Editor_IsInitialized())
		PlaceBlocks();
	else
		object.SetLocalScale(map.tileScale * Vec3(map.chunkWidth, map.chunkHeight, 1));
}

void MapChunk::PlaceBlocks()
{
	chunkPieces.resize(parentMap->chunkWidth * parentMap->chunkHeight);
	ForEachBlock([this](Block &block, int column, int row) { InitializeBlockPlacement(column, row, block); });
}

void MapChunk::Editor_InitializeChunk(std::vector<Ref<Block>> pieces)
{
	if (Editor_IsInitialized()) {
		LogInfo("Trying to initialize: " + GetObject().Name());
		return;
	}
	GetObject().SetLocalScale(Vec3(1));
	DestroyNow(Ref<Component>(GetObject().Get<Collider>()));
	DestroyNow(Ref<Component>(GetObject().Get<Renderer>()));
	chunkPieces = std::move(pieces);
	PlaceBlocks();
}

void MapChunk::BindAllBlocksToMap()
{
	ForEachBlock([this](Block &block, int column, int row) {
		block.BindToMap(x * parentMap->chunkWidth + column, y * parentMap->chunkHeight + row, depth, parentMap);
	});
}

bool MapChunk::IsInside(int column, int row) const
{
	return column >= 0 && row >= 0 && column < parentMap->chunkWidth && row < parentMap->chunkHeight;
}

Ref<Block> MapChunk::GetBlockAtChunkCoord(int column, int row) const
{
	if (!Editor_IsInitialized() || !IsInside(column, row))
		return nullptr;
	return chunkPieces[column + row * parentMap->chunkWidth];
}

void MapChunk::SetBlockAt(int column, int row, const Ref<Block> &block)
{
	if (!Editor_IsInitialized()) {
		LogWarning(Format("Block array in chunk: {0},{1} has not been initialized.", x, y));
		return;
	}
	if (!IsInside(column, row)) {
		LogWarning(Format("Block lies outside its chunk: {0},{1} in chunk: {2},{3}", column, row, x, y));
		return;
	}
	Ref<Block> &place = chunkPieces[column + row * parentMap->chunkWidth];
	if (place == block)
		return;
	if (block)
		InitializeBlockPlacement(column, row, *block);
	if (const Ref<Block> before = std::exchange(place, block)) {
		before->Hide();
		parentMap->pool.Destroy(before->GetObject());
	}
}

// Puts a block where the old one stood, or else into the middle of its cell, facing the camera that sees the first
// column on the left.
void MapChunk::InitializeBlockPlacement(int column, int row, Block &block) const
{
	Object &object = block.GetObject();
	object.SetParent(GetObject());
	const Ref<Block> before = chunkPieces[column + row * parentMap->chunkWidth];
	if (before && before != Ref<Block>(block)) {
		object.SetLocalPosition(before->GetObject().LocalPosition());
		object.SetLocalRotation(before->GetObject().LocalRotation());
		return;
	}
	const Object &map = parentMap->GetObject();
	const MapCell cell{x * parentMap->chunkWidth + column, y * parentMap->chunkHeight + row, depth};
	object.SetPosition(map.ToWorld(parentMap->GetMathematicalPosition(cell)));
	object.SetRotation(map.Rotation() * FromEuler({0, 180, 0}));
}

void MapChunk::RefreshChunk()
{
	ForEachBlock([](Block &block, int, int) { block.RefreshBlock(); });
}

void MapChunk::SetCoordinates(int newX, int newY)
{
	GetObject().SetName(Format("MapChunk_{0}_{1}", newX, newY));
	x = newX;
	y = newY;
	ForEachBlock([this](Block &block, int column, int row) {
		block.x = x * parentMap->chunkWidth + column;
		block.y = y * parentMap->chunkHeight + row;
	});
}

void MapChunk::CleanChunk()
{
	if (!Editor_IsInitialized())
		return GetObject().SetActive(false);
	ForEachBlock([](Block &block, int, int) {
		if (block.isNullBlock) {
			Destroy(Ref<Component>(block.GetObject().Get<Renderer>()));
			for (const Ref<Object> &child : block.GetObject().Children())
				Destroy(child);
		}
		const Ref<Collider> collider = block.GetObject().Get<Collider>();
		if (collider && (block.isNullBlock || !block.retainCollider))
			collider->isTrigger = true;
	});
}
