#include "board/BlockDragging.h"

#include "board/BoardView.h"
#include "board/DropPreview.h"
#include "board/FenroTrashScript.h"
#include "board/TileMapEdit.h"
#include "config/QVAudioSgl.h"
#include "core/GlobalEventManager.h"
#include "core/NumberLists.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "garden/ElementFactory.h"

#include <algorithm>
#include <utility>

DESCRIBE(BlockDragging)

namespace {
constexpr float CarryHeight = 5;
constexpr Cell nowhere{-1000, -1000};

constexpr Color CanCombine{1, 1, 1, 1};
constexpr Color CannotCombine{0.45f, 0.26f, 0.1f, 0.55f};
constexpr Color CannotLieHere{1, 0, 0, 1};

const QVGame::ElementItem &RowOf(int element)
{
	return ElementFactory::GetInstance().KindItem(element);
}
}

void BlockDragging::OnCreated()
{
	mPreview = NewObject("DropPreview").Add<DropPreview>();
}

void BlockDragging::Begin(Board &board, TileMapEdit &blocks)
{
	LetGo();
	mPiece = 0;
	mPreview->Hide();
	mBoard = &board;
	mBlocks = blocks;
	m_TrashCan = FindAny<FenroTrashScript>();
	if (m_TrashCan)
		m_TrashCan->Forget();
}

void BlockDragging::Select(PieceId piece)
{
	mPreview->Hide();
	const Ref<Object> last = piece == mPiece ? nullptr : mBlocks->BlockOf(mPiece);
	mPiece = piece;
	if (const Piece *selected = mBoard->Find(piece))
		mPreview->MarkPlace(mBoard->GetLand(), selected->area, selected->rule->canCombine ? CanCombine : CannotCombine);
	if (last)
		GlobalEventManager::GetInstance().SetEvent(EVENT_MAP_EDIT_CHECK_DELETE, last);
}

bool BlockDragging::IsBlockInDragState(const Object &block) const
{
	return mIsCarrying && mBlocks->BlockOf(mPiece).Get() == &block;
}

void BlockDragging::PickUp(PieceId piece, Vec2 position)
{
	QuitDragState();
	Select(piece);
	mIsCarrying = true;
	mHeldTasks.emplace();
	mPosition = position;
	mCell = mBoard->Find(piece)->area.anchor;
	mBlocks->Lift(piece, true);
	QVAudioSgl::GetInstance().PlayUISoundEffect(enSound::KEY_EDITMAP_DRAG);
	mTargets = Global::SplitToIntArray(RowOf(Carried()->element).mTargetBlockIds, '#');
	TellTargets(eDBS_Start);
}

void BlockDragging::OnLate()
{
	// The selected piece may have left the board, for example into a combine.
	if (mPiece && !mBoard->Find(mPiece)) {
		LetGo();
		Select(0);
	}
	if (!mIsCarrying)
		return;
	const bool isOverTrash = IsOverTrash();
	if (isOverTrash)
		mEdge.Pause();
	else
		mEdge.HoldAt(mPosition);
	Carry();
	if (isOverTrash) {
		mPreview->Hide();
		mCell = nowhere;
	}
}

// Returns the place of the block's anchor when the middle of the block lies under the finger.
std::optional<Vec3> BlockDragging::Anchor() const
{
	const Ref<Camera> camera = boardView::Eye();
	const std::optional<Vec3> point = camera ? camera->ScreenToRay(mPosition).OnGround() : std::nullopt;
	const Area &area = Carried()->area;
	return point ? std::optional(*point + Vec3(area.width - 1, 0, area.height - 1) * 0.5f) : std::nullopt;
}

void BlockDragging::Carry()
{
	const std::optional<Vec3> anchor = Anchor();
	if (!anchor)
		return;
	mBlocks->BlockOf(mPiece)->SetLocalPosition(*anchor + Vec3(0, CarryHeight, 0));
	const Cell cell = boardView::CellAt(mBoard->GetLand(), *anchor);
	if (cell != mCell)
		EnterCell(cell);
}

void BlockDragging::EnterCell(Cell cell)
{
	mCell = cell;
	const Piece &piece = *Carried();
	const Board::Drop drop = mBoard->PlanDrop(mPiece, cell);
	Color color = piece.rule->canCombine ? CanCombine : CannotCombine;
	if (IsTarget(cell))
		color = CanCombine;
	else if (drop.kind == Board::Drop::Refused)
		color = CannotLieHere;
	const Land &land = mBoard->GetLand();
	mPreview->MarkPlace(land, {cell, piece.area.width, piece.area.height}, color);
	std::vector<DropPreview::Member> members;
	for (PieceId member : drop.group.members)
		if (member != mPiece)
			members.push_back({mBlocks->BlockOf(member), mBoard->Find(member)->area});
	mPreview->ShowGroup(land, members, cell);
}

void BlockDragging::QuitDragState(bool isByPlayer)
{
	if (!Carried())
		return LetGo();
	Carry();
	mBlocks->Lift(mPiece, false);
	const bool isOverTrash = IsOverTrash();
	const Area &area = Carried()->area;
	const bool isDropped = isByPlayer || mBoard->IsFree({mCell, area.width, area.height}, {.absent = {mPiece}});
	LetGo();
	if (!isOverTrash && isDropped)
		mBlocks->Drop(mPiece, mCell);
	else if (isOverTrash && isByPlayer)
		ThrowAway();
	Select(0);
}

void BlockDragging::LetGo()
{
	if (!std::exchange(mIsCarrying, false))
		return;
	mHeldTasks.reset();
	TellTargets(eDBS_End);
	mTargets.clear();
	mEdge.End();
	if (m_TrashCan)
		m_TrashCan->SetTrashState(TrashState_Hidden);
}

void BlockDragging::TellTargets(Drag_Block_State state) const
{
	if (!mTargets.empty())
		GlobalEventManager::GetInstance().SetEvent(EVENT_DRAG_BLOCK, EventArgs_Drag_Block{mTargets, state});
}

// Whether something on this cell eats the block.
bool BlockDragging::IsTarget(Cell cell) const
{
	const Piece *under = mBoard->Find(mBoard->At(cell));
	return under && std::ranges::count(mTargets, elementId::KindOf(under->element)) > 0;
}

// Whether the block would combine where it is now, or be eaten.
bool BlockDragging::IsWanted() const
{
	const std::optional<Vec3> anchor = Anchor();
	const Cell cell = anchor ? boardView::CellAt(mBoard->GetLand(), *anchor) : nowhere;
	return IsTarget(cell) || mBoard->PlanDrop(mPiece, cell).kind == Board::Drop::Combines;
}

// Whether the bin would take the block. It may lie over others of its kind, or over what eats it: then they get it.
// Also shows the bin, if the carried element may be thrown away.
bool BlockDragging::IsOverTrash() const
{
	if (!m_TrashCan || RowOf(Carried()->element).mBlockCost != 0)
		return false;
	const bool isOver = m_TrashCan->IsUnder(mPosition) && !IsWanted();
	m_TrashCan->SetTrashState(isOver ? TrashState_Red : TrashState_Normal);
	return isOver;
}

void BlockDragging::ThrowAway()
{
	const auto remove = [blocks = mBlocks, piece = mPiece] {
		if (const Ref<Object> block = blocks ? blocks->BlockOf(piece) : nullptr)
			blocks->RemoveBlockImmediate(*block);
	};
	if (RowOf(mBoard->Find(mPiece)->element).mBlockCostTip == 0) {
		remove();
		return m_TrashCan->SetTrashState(TrashState_Del);
	}
	mBoard->SetSliding(mPiece, true); // keeps the block over the bin until the player has answered
	m_TrashCan->Open([remove, blocks = mBlocks, piece = mPiece](bool isThrownAway) {
		if (isThrownAway)
			remove();
		else if (blocks)
			blocks->SlideHome(piece);
	});
}
