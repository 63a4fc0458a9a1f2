#include "tutorial/ShownMove.h"

#include "board/AreaProgress.h"
#include "board/BoardTouch.h"
#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "core/GlobalEventManager.h"
#include "elements/DevourBlock.h"
#include "elements/DevourMeal.h"
#include "engine/input/Gestures.h"
#include "garden/rules/Search.h"
#include "tutorial/GuideManager.h"
#include "tutorial/GuidePanelScript.h"
#include "windows/UIRootCacheManager.h"

DESCRIBE(ShownMove)

namespace {
constexpr int LeastToCombine = 3;

// Opens the overlay. Returns null while somebody talks. A tutorial that points at something is interrupted for the
// player's question.
Ref<GuidePanelScript> FreeOverlay()
{
	return GuideManager::GetInstance().StepAside() ? GuidePanelSgl::Open() : nullptr;
}

// Finds the nearest element that an eater takes, if there is one close by.
std::optional<CombineHint> FindMeal(const Board &board, const Object &eater)
{
	const Piece *self = board.Find(TileMapEdit::PieceOf(eater));
	if (!self)
		return std::nullopt;
	std::optional<CombineHint> meal;
	int nearest = 6 * 6; // cells; both are in view
	for (PieceId piece : board.Pieces()) {
		const Piece &food = *board.Find(piece);
		const int way = SquareOfWay(food.area.anchor, self->area.anchor);
		if (way > nearest || !board.CanPickUp(piece) || !DevourMeal::IsWanted(self->element, food.element))
			continue;
		nearest = way;
		meal = {food.area.anchor, self->area.anchor};
	}
	return meal;
}

Cell MiddleCell(const Board &board)
{
	return boardView::CellAt(board.GetLand(), boardView::Middle());
}
}

void ShownMove::OnCreated()
{
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_MAP_TOUCH_BLOCK, Bind<&ShownMove::HandleTouch>(this));
	Gestures::onSimpleTap.Add(Bind<&ShownMove::OnTap>(this));
}

void ShownMove::OnDestroyed()
{
	Gestures::onSimpleTap.Remove(Bind<&ShownMove::OnTap>(this));
}

void ShownMove::ClearTheView()
{
	GetInstance().End();
	UIRootCacheManager::ClearBoard();
	GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_TOUCH_BLOCK, nullptr);
}

bool ShownMove::IsShown()
{
	const Ref<GuidePanelScript> overlay = GuidePanelSgl::GetOpen();
	return overlay && overlay->ShowsAnswer();
}

bool ShownMove::Show(int wanted)
{
	const Board *board = TheBoard();
	return board && (Show(*board, FindMoveTowards(*board, wanted, MiddleCell(*board))) ||
						Show(*board, FindGathering(*board, LeastToCombine, MiddleCell(*board), wanted)));
}

bool ShownMove::ShowGathering(int count)
{
	const Board *board = TheBoard();
	return board && Show(*board, FindGathering(*board, count, MiddleCell(*board)));
}

bool ShownMove::Show(const Board &board, const std::optional<CombineHint> &move)
{
	const Ref<GuidePanelScript> overlay = move ? FreeOverlay() : nullptr;
	if (!overlay)
		return false;
	ClearTheView();
	const Ref<Object> carried = TileMapEditorManager::instance->Elements()->GetBlock(move->from);
	overlay->PlayFingerClick10(TileMapEdit::GetBlockId(*carried), boardView::PlaceOf(board.GetLand(), move->from),
		boardView::PlaceOf(board.GetLand(), move->to));
	overlay->NoteAnswer();
	return true;
}

void ShownMove::ShowTap(const Object &thing)
{
	const Board *board = TheBoard();
	if (board && Show(*board, FindMeal(*board, thing)))
		return;
	const Ref<GuidePanelScript> overlay = board ? FreeOverlay() : nullptr;
	if (!overlay)
		return;
	ClearTheView();
	const Ref<AreaProgress> land = thing.GetBelow<AreaProgress>();
	const Ref<DevourBlock> eater = thing.Get<DevourBlock>();
	if (const Ref<Object> button = land ? land->OpenButton() : nullptr)
		overlay->PlayFingerOnBoard(button->ToWorld({0, -0.2f, 0}), GuidePanelScript::AtPlace); // its price can be read
	else if (const Ref<Object> food = eater ? eater->FoodInBubble() : nullptr)
		overlay->PlayFingerOnBoard(food->Position(), GuidePanelScript::AtPlace); // a tap there calls it from afar
	else
		overlay->PlayFingerOnBoard(boardView::MiddleOf(thing));
	overlay->NoteAnswer();
}

// A touch on bare ground may only begin to move the view, so the finger stays; a tap there ends it (OnTap).
void ShownMove::HandleTouch(const Ref<Object> &block)
{
	if (block)
		End();
}

void ShownMove::OnTap(const Gesture &)
{
	const Ref<BoardTouch> hands = BoardTouch::GetInstanceWithoutCreate();
	if (!hands || !hands->IsTooLate())
		End();
}

// If a tutorial has begun meanwhile, the overlay shows its hand, which stays.
void ShownMove::End()
{
	if (IsShown())
		GuidePanelSgl::GetOpen()->EndHand();
}
