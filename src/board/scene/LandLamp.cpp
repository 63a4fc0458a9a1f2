#include "board/scene/LandLamp.h"

#include "board/BoardView.h"
#include "board/TileMapEditorManager.h"
#include "engine/Object.h"
#include "engine/motion/Tweens.h"
#include "garden/rules/Board.h"

#include <algorithm>
#include <vector>

DESCRIBE(LandLamp, mShine)

void LandLamp::OnStart()
{
	constexpr float apart = 0.09f; // seconds
	const std::vector<Ref<Object>> lamps = GetObject().Parent()->Children();
	mShine->Get<ScaleTween>()->delay =
		apart * float(std::ranges::find(lamps, Ref<Object>(GetObject())) - lamps.begin());
	CallEvery<&LandLamp::Look>(0, 0.3f);
}

void LandLamp::Look()
{
	const Board *board = TheBoard();
	if (!board)
		return;
	const Land &land = board->GetLand();
	const Cell cell = boardView::CellAt(land, GetObject().Position());
	if (!land.Contains(cell) || !land.IsUnlocked(cell))
		return;
	CancelAllCalls();
	mShine->SetActive(true);
}
