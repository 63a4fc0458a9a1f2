#pragma once

#include "board/BoardView.h"
#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "engine/motion/Tween.h"
#include "garden/rules/Board.h"

#include <unordered_map>

// What EVENT_MAP_EDIT_BLOCK_MOVED carries: a block sets out for a cell.
struct EventArgs_BlockMoved {
	Ref<Object> blockObj;
	int tx, ty;
};
// What EVENT_MAP_EDIT_BLOCK_PUT_SUCCESS carries: the player has put a block down.
struct EventArgs_MapEditEnd {
	int blockId;
	Ref<Object> blockObj;
};

// The elements of the board as the player sees them: one block for each piece of the plain board, on its cell or on its
// way there. What may happen is decided by the plain board; this shows it. Each block is a child named by its cell,
// "x_y".
class TileMapEdit : public Component {
public:
	// How long a block slides, and how long a group takes to come together.
	static constexpr float s_BlockMoveDt = 0.5f;
	static constexpr float s_CreateBlockFlyTime = 0.3f; // onto the cell beside

	// Old names of functions in boardView. New code calls those.
	static Vec3 GetTilePos(const Land &land, Cell cell, bool isSelected = false)
	{
		return boardView::PlaceOf(land, cell, isSelected);
	}
	static Cell GetTileByPos(const Land &land, Vec3 position) { return boardView::CellAt(land, position); }
	static Vec3 getBlockCenterPos(const Object &block) { return boardView::MiddleOf(block); }

	// Shows a whole board in place of the one before.
	void Show(Board &board);

	Ref<Object> GetBlock(Cell cell) const { return BlockOf(mBoard->AnchoredAt(cell)); }
	Ref<Object> GetBlockEx(Cell cell) const { return BlockOf(mBoard->At(cell)); } // covering it
	Ref<Object> BlockOf(PieceId piece) const;
	static PieceId PieceOf(const Object &block);
	static int GetBlockId(const Object &block); // its element, with the count

	// A bare picture of an element, to be put into something else. It is no part of the board.
	static Ref<Object> createBlock(int element);
	// A new element on its cell. Null when something is in the way; then nothing has changed.
	Ref<Object> CreateBlockAt(Cell cell, int element);
	// Makes an element as near to the cell as there is room. Without any, it waits in a bubble, so nothing is lost.
	void CreateBlockNear(Cell cell, int element);
	// The new element comes out of another block, onto a cell right beside that; false when none is free.
	bool CreateBlockAround3X3(int element, Object &source);
	// Places all elements around a cell, or none of them. They come out of the source, if there is one; growing ones
	// fly as tiny seeds and grow where they land. With `isBesideEqual` they lie beside equal elements in view.
	struct Birth {
		Ref<Object> source;
		bool isGrowing = false;
		bool isBesideEqual = false;
		float flightTime = s_BlockMoveDt;
	};
	bool CreateBlocksAround(const std::vector<int> &elements, Cell cell, const Birth &birth);
	// Out of something that floats above the board. What finds no room goes into a bubble.
	void GiveElements(const std::vector<int> &elements, Object &source, bool isGrowing = false);
	// Places as many elements as there is room for, beginning with `startIndex`, which becomes the index of the next
	// one to come. True when the last one has come.
	bool CreateBlocksAround2(const std::vector<int> &elements, int &startIndex, Object &source);

	// Removes a block at once, with all that belongs to it.
	void RemoveBlockAt(Cell cell) { RemovePiece(mBoard->At(cell)); }
	void RemoveBlockImmediate(const Object &block) { RemovePiece(PieceOf(block)); }

	// Lets a carried piece go over a cell.
	void Drop(PieceId piece, Cell cell);
	// A window asks for a combine of worker eggs or soul gems: so many of them come together, wherever they lie. False
	// when there are too few.
	bool UICombine(int element, int count);
	// Groups that are still coming together combine at once.
	void EndMeetings();
	// Moves everything by one cell, if there is room.
	bool MoveAllBlocks(Cell way);
	// A carried block floats above the others, over its shadow.
	void Lift(PieceId piece, bool isCarried);

	// The block slides from wherever it is to the cell of its piece.
	void SlideHome(PieceId piece);
	// Whether a movable block is on its way to a cell, or a group is coming together there.
	bool IsComing(Cell cell) const;
	// Ends all such movement at once, for a player who is quicker: then each block lies on its cell, and each group has
	// combined.
	void Settle();

	static void PlayScaleEffect(Object &block);
	// Lets a new block spring up: it begins a little smaller, and sways before it rests.
	static void PopOut(Object &block);
	// The ground below a cell has changed: its element shows it, and begins to live if it can.
	void ShowGroundOf(Cell cell);

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	struct Meeting {
		Board::Group group;
		Cell cell;
		double time; // of the game
	};
	void HandleMapEditCheckDeleteEvent(const Ref<Object> &block);
	Ref<Object> MakeBlock(PieceId piece);
	void SetName(PieceId piece);
	void RemoveBlock(PieceId piece);
	void RemovePiece(PieceId piece);
	void PutNew(const std::vector<int> &elements, const std::vector<Cell> &spots, const Birth &birth);
	Area SeenCells() const;

	Vec3 HomeOf(PieceId piece) const;
	void Slide(PieceId piece, Vec3 to, TweenMethod method, const Curve &curve = {});
	void ComeFrom(Object &block, Vec3 place, const Birth &birth);
	void Grow(Object &block);
	void TellMoved(PieceId piece, Cell cell);

	bool IsTaken(PieceId piece, Cell cell);
	bool IsMeetingAt(Cell cell) const;
	void GatherGroup(const Board::Group &group, Cell cell);
	void GoBack(const Board::Group &group);
	void CombineFirst();
	Ref<Object> SpringOut(const Board::Made &made, Vec3 from);
	void StirAround(Cell cell);
	void Announce(Object &block) const;

	Board *mBoard = nullptr;
	std::unordered_map<PieceId, Ref<Object>> mBlocks;
	std::vector<Meeting> mMeetings; // of groups that combine

	DESCRIBED(TileMapEdit, Component)
};
