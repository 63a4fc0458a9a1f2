#include "tutorial/IdleHelp.h"

#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "engine/Camera.h"
#include "engine/Time.h"
#include "garden/rules/CombineHint.h"
#include "tutorial/ShownMove.h"
#include "windows/HeldTasks.h"
#include "windows/Pause.h"
#include "windows/UIRootCacheManager.h"

#include <algorithm>

DESCRIBE(IdleHelp)

namespace {
constexpr double BetweenHelps = 4; // seconds

// Returns the board while the player could do something on it and no tutorial leads him; else null.
const Board *WaitingBoard()
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const bool isElsewhere = UIRootCacheManager::GetInstance().IsWindowOpen() || HeldTasks::Any(HeldTasks::All) ||
							 HeldTasks::Any(HeldTasks::Offers) || ShownMove::IsShown();
	return manager && !manager->IsGuest() && !isElsewhere ? manager->GetBoard() : nullptr;
}

// Whether a cell is in view, and not hidden by the counters and buttons at the edges of the home screen.
bool IsInSight(const Board &board, Cell cell)
{
	constexpr Rect free{0.1f, 0.15f, 0.9f, 0.85f};
	const Vec3 place = boardView::PlaceOf(board.GetLand(), cell);
	return free.Contains(Vec2(TileMapEditorManager::instance->EditCamera()->WorldToViewport(place)));
}

void LetThemNod(const Board &board)
{
	const Cell middle = boardView::CellAt(board.GetLand(), boardView::Middle());
	const std::optional<CombineHint> move = FindMoveTowards(board, 0, middle);
	if (!move || !IsInSight(board, move->from) || !IsInSight(board, move->to))
		return;
	std::vector<PieceId> together = board.GroupOf(board.AnchoredAt(move->to), move->to).members;
	together.push_back(board.AnchoredAt(move->from));
	for (PieceId piece : together)
		if (const Ref<Object> block = TileMapEditorManager::instance->Elements()->BlockOf(piece))
			TileMapEdit::PlayScaleEffect(*block);
}
}

void IdleHelp::OnFrame()
{
	const Board *board = WaitingBoard();
	mWaits = board ? std::min(mWaits + Time::Delta(), Pause::Length()) : 0;
	if (mWaits < Pause::Long)
		return;
	mWaits -= BetweenHelps;
	LetThemNod(*board);
}
