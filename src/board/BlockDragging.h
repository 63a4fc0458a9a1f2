#pragma once

#include "board/rules/Board.h"
#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/input/Gestures.h"

class TileMapEdit;

// Picks up a block with a finger, carries it over the board and lets it go. What then happens is the board's decision.
class BlockDragging : public Component {
public:
	// The board that is played on; both stay until the next call.
	void Begin(Board &board, TileMapEdit &blocks);
	bool IsDragBlock() const { return mPiece != 0; }
	// Lets go where the finger was last: another finger, a window or a lost focus came in between.
	void QuitDragState();

protected:
	void OnEnabled() override;
	void OnDisabled() override;

private:
	void OnDragStart(const Gesture &gesture);
	void OnDrag(const Gesture &gesture);
	void OnDragEnd(const Gesture &gesture);
	void OnTouchStart(const Gesture &gesture);
	void OnTouchOverUI(const Gesture &) { QuitDragState(); }

	PieceId MovableUnder(Vec2 position) const;
	void CarryTo(Vec2 position);
	void Drop();

	Board *mBoard = nullptr;
	Ref<TileMapEdit> mBlocks;
	PieceId mPiece = 0;
	Cell mCell; // under the carried block's anchor
	Vec2 mPosition{0};

	DESCRIBED(BlockDragging, Component)
};
