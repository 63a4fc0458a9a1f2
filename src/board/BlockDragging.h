#pragma once

#include "board/EdgeScroll.h"
#include "engine/Component.h"
#include "engine/Math.h"
#include "garden/rules/Board.h"
#include "windows/HeldTasks.h"

#include <optional>

class DropPreview;
class FenroTrashScript;
class TileMapEdit;

// What EVENT_DRAG_BLOCK carries: a block was picked up or let go, and the elements that it can be given to.
enum Drag_Block_State { eDBS_Start, eDBS_End };
struct EventArgs_Drag_Block {
	std::vector<int> mTargetIds;
	Drag_Block_State mState;
};

// The block that the player has in hand: selected by a touch, or carried over the board until it is let go. Then it
// goes into the bin, or TileMapEdit::Drop decides. Held near the edge of the view, the block scrolls it.
class BlockDragging : public Component {
public:
	// Switches to another board and its blocks. Both must live until the next call of Begin.
	void Begin(Board &board, TileMapEdit &blocks);

	// Selects a piece. 0 clears the selection.
	void Select(PieceId piece);
	PieceId Selected() const { return mPiece; }

	void PickUp(PieceId piece, Vec2 position);
	void MoveTo(Vec2 position) { mPosition = position; }
	// Ends the drag where the finger was last. If the player himself has let go, the block may go into the bin,
	// combine, feed somebody or push others aside. Otherwise it stays there only if the ground is free, and else
	// returns to its cell.
	void QuitDragState(bool isByPlayer = false);
	bool IsDragBlock() const { return mIsCarrying; }
	bool IsBlockInDragState(const Object &block) const;

protected:
	void OnCreated() override;
	void OnLate() override;

private:
	const Piece *Carried() const { return mIsCarrying ? mBoard->Find(mPiece) : nullptr; }
	std::optional<Vec3> Anchor() const;
	void Carry();
	void EnterCell(Cell cell);
	void LetGo();
	void TellTargets(Drag_Block_State state) const;
	bool IsTarget(Cell cell) const;
	bool IsWanted() const;
	bool IsOverTrash() const;
	void ThrowAway();

	Board *mBoard = nullptr;
	Ref<TileMapEdit> mBlocks;
	Ref<DropPreview> mPreview;
	Ref<FenroTrashScript> m_TrashCan;
	PieceId mPiece = 0;
	bool mIsCarrying = false;
	std::vector<int> mTargets; // elements that the carried block can be given to
	Cell mCell;                // the cell below the anchor of the carried block
	Vec2 mPosition{0};
	EdgeScroll mEdge;
	std::optional<HeldTasks> mHeldTasks; // set while a block is carried: no window opens by itself

	DESCRIBED(BlockDragging, Component)
};
