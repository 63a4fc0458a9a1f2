#include "board/TileMap.h"

#include "board/BoardView.h"
#include "board/scene/SceneBase.h"
#include "board/scene/SceneMarks.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "engine/input/Collider.h"
#include "garden/OpenMap.h"
#include "garden/rules/Land.h"
#include "model/BuildingLvUpFactory.h"
#include "tilemap/BlockTemplates.h"

namespace {
bool HasBlockOfItsOwn(int blockID)
{
	const int type = TileMap::GetBlockType(blockID);
	return type != 2 && type != 7;
}

bool IsMarkOfBattle(const Object &block)
{
	return block.GetBelow<SceneRefreshPoint>() || block.GetBelow<ScenePlayerStart>() ||
		   block.GetBelow<SceneCrystal>() || block.GetBelow<SceneBuilding>();
}

void CreateRow(Object &map, const LayerGrid &cells, int y)
{
	const Land land(cells.width, cells.height);
	for (int x = 0; x < cells.width; x++)
		if (cells.At(x, y) > 0)
			TileMap::CreateBlockAt(map, land, {x, y}, cells.At(x, y));
}
}

void TileMap::CreateBlockAt(Object &map, const Land &land, Cell cell, int blockID)
{
	const auto source = BlockTemplates::m_BlockSet->find(blockID);
	if (source == BlockTemplates::m_BlockSet->end() || !HasBlockOfItsOwn(blockID))
		return;
	const Ref<Object> block = Copy(Ref<Object>(source->second->GetObject()));
	block->SetActive(true);
	block->SetParent(map);
	block->SetName(Format("{0}_{1}", cell.x, cell.y));
	block->SetLocalAngles(Vec3(0));
	block->SetLocalPosition({land.Width() - 1 - cell.x, 0, land.Height() - 1 - cell.y});
	if (const Ref<BlockSet> look = block->Get<OrientedBlock>()->Centre_Alone) {
		look->SetIndex(OpenMap::m_ActivityBlockSkinId);
		look->Show();
	}
	if (IsMarkOfBattle(*block))
		DestroyNow(block);
}

void TileMap::InitMap(Object &map, const LayerGrid &cells)
{
	for (int y = 0; y < cells.height; y++)
		CreateRow(map, cells, y);
}

Routine TileMap::InitMapAsync(Component &map, LayerGrid cells)
{
	for (int y = cells.height - 1; y >= 0; y--) {
		CreateRow(map.GetObject(), cells, y);
		co_await NextFrame();
	}
}

Ref<Object> TileMap::GetBlockObjectByWorldPosition(const Object &map, const Land &land, Vec3 worldPos)
{
	const Cell cell = boardView::CellAt(land, map.ToLocal(worldPos));
	return map.Find(Format("{0}_{1}", cell.x, cell.y));
}

void TileMap::RemoveBlockCollider(Object &block)
{
	DestroyNow(block.Get<Collider>());
}

void TileMap::SetEditState(const Object &block, bool bSelected)
{
	if (const Ref<SceneBase> thing = block.GetBelow<SceneBase>())
		thing->SetEditState(bSelected);
}

int TileMap::GetBlockType(int blockId)
{
	const auto &building = BuildingLvUpFactory::GetInstance().BuildingLvUpItem(blockId);
	return building ? building->mBuildingType : -1;
}
