#include "board/TileGrey.h"

#include "board/TileMapEdit.h"
#include "core/GlobalEventManager.h"
#include "engine/Object.h"
#include "garden/PlayerMap.h"
#include "garden/rules/Search.h"

DESCRIBE(TileGrey)

namespace {
constexpr float FogLife = 0.5f; // seconds in which fog disappears
constexpr float FogHeight = 0.02f;
}

void TileGrey::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(
		EVENT_BLOCK_CHANGE_TO_MOVABLE, Bind<&TileGrey::HandleOnBlockChangeToMovable>(this));
}

void TileGrey::Show(const std::shared_ptr<PlayerMap> &map)
{
	mMap = map;
	Clear();
	const Land &land = mMap->board.GetLand();
	for (Cell cell; cell.y < land.Height(); cell.y++)
		for (cell.x = 0; cell.x < land.Width(); cell.x++)
			ShowFogOf(cell);
}

void TileGrey::ShowFogOf(Cell cell)
{
	const Land &land = mMap->board.GetLand();
	if (!land.IsClear(cell) && land.IsUnlocked(cell))
		Put(land, cell, "grey_plane", FogHeight);
}

std::vector<Cell> TileGrey::GetGreyBlocks(int fog) const
{
	std::vector<Cell> cells;
	const Land &land = mMap->board.GetLand();
	for (Cell cell; cell.y < land.Height(); cell.y++)
		for (cell.x = 0; cell.x < land.Width(); cell.x++)
			if (land.At(cell).fog == fog)
				cells.push_back(cell);
	return cells;
}

void TileGrey::HandleOnBlockChangeToMovable(const Ref<Object> &freed)
{
	const PieceId piece = freed ? TileMapEdit::PieceOf(*freed) : 0;
	if (!mMap || !mMap->board.Find(piece))
		return;
	std::vector<Cell> cells;
	for (PieceId member : FogGroup(mMap->board, piece)) {
		const Area &area = mMap->board.Find(member)->area;
		for (int y = 0; y < area.height; y++)
			for (int x = 0; x < area.width; x++)
				cells.push_back(area.anchor + Cell{x, y});
	}
	Lift(cells);
}

void TileGrey::Lift(const std::vector<Cell> &cells)
{
	Land &land = mMap->board.GetLand();
	for (Cell cell : cells) {
		Land::Patch patch = land.At(cell);
		patch.fog = 0;
		land.Set(cell, patch);
	}
	for (Cell cell : cells) {
		Dissolve(cell, FogLife);
		if (mMap->board.IsOpen(mMap->board.At(cell))) // what cannot be used yet stays grey
			mElements->ShowGroundOf(cell);
	}
}
