#pragma once

#include "board/BoardView.h"
#include "engine/Component.h"
#include "engine/Handler.h"
#include "engine/Math.h"
#include "engine/motion/Tween.h"
#include "garden/rules/Board.h"

#include <unordered_map>

// What EVENT_MAP_EDIT_BLOCK_MOVED carries: a block that starts to move to a cell.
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
// way there. The plain board decides what happens, and this component shows it. Each block is a child named by its
// cell, "x_y".
class TileMapEdit : public Component {
public:
	// The seconds in which a block slides to its cell, or a group comes together.
	static constexpr float s_BlockMoveDt = 0.5f;
	static constexpr float s_CreateBlockFlyTime = 0.3f; // for a flight to a neighbouring cell

	// Old names. New code calls the functions in boardView.
	static Vec3 GetTilePos(const Land &land, Cell cell, bool isSelected = false)
	{
		return boardView::PlaceOf(land, cell, isSelected);
	}
	static Cell GetTileByPos(const Land &land, Vec3 position) { return boardView::CellAt(land, position); }
	static Vec3 getBlockCenterPos(const Object &block) { return boardView::MiddleOf(block); }

	// Shows another board in place of the last one.
	void Show(Board &board);

	Ref<Object> GetBlock(Cell cell) const { return BlockOf(mBoard->AnchoredAt(cell)); }
	Ref<Object> GetBlockEx(Cell cell) const { return BlockOf(mBoard->At(cell)); } // the block that covers the cell
	Ref<Object> BlockOf(PieceId piece) const;
	static PieceId PieceOf(const Object &block);
	static int GetBlockId(const Object &block); // the number of its element, including the count

	// A bare picture of an element, to be put into something else. It is no part of the board.
	static Ref<Object> createBlock(int element);
	// Creates an element on a cell. Returns null, and changes nothing, when something is in the way.
	Ref<Object> CreateBlockAt(Cell cell, int element);
	// Creates an element as near to the cell as there is room. Without any room, the element waits in a bubble, so
	// nothing is lost.
	void CreateBlockNear(Cell cell, int element);
	// Creates an element that jumps out of a block onto a cell right beside it. Returns false when none is free.
	bool CreateBlockAround3X3(int element, Object &source);
	struct Birth {
		Ref<Object> source;
		bool isGrowing = false;
		bool isBesideEqual = false;
		float flightTime = s_BlockMoveDt;
	};
	// Places all elements around a cell, or none of them. They come out of the source, if there is one; growing
	// elements fly as tiny seeds and grow where they land. With `isBesideEqual` they lie beside equal elements in view.
	bool CreateBlocksAround(const std::vector<int> &elements, Cell cell, const Birth &birth);
	// Places elements that come out of something floating above the board. Elements without room go into a bubble.
	void GiveElements(const std::vector<int> &elements, Object &source, bool isGrowing = false);
	// Places as many elements as there is room for, beginning with `startIndex`, and advances the index past them.
	// Returns true when all have been placed.
	bool CreateBlocksAround2(const std::vector<int> &elements, int &startIndex, Object &source);

	// Removes a block at once, with all that belongs to it.
	void RemoveBlockAt(Cell cell) { RemovePiece(mBoard->At(cell)); }
	void RemoveBlockImmediate(const Object &block) { RemovePiece(PieceOf(block)); }

	// Drops a carried piece onto a cell. There it is taken in, combines or pushes others aside, or else it slides back.
	void Drop(PieceId piece, Cell cell);
	// Combines this many worker eggs or soul gems, wherever they lie on open ground, and moves the view there. For
	// windows; none calls it yet. Returns false when there are too few of them, or `element` is something else.
	bool UICombine(int element, int count);
	// Combines at once all groups that are still coming together.
	void EndMeetings();
	// Moves everything by one cell, if there is room.
	bool MoveAllBlocks(Cell way);
	// Raises a carried block above the others, with a shadow below it, or lowers it again.
	void Lift(PieceId piece, bool isCarried);

	// Makes a block slide from where it is to the cell of its piece.
	void SlideHome(PieceId piece);
	// Whether a movable block is on its way to a cell, or a group is coming together there.
	bool IsComing(Cell cell) const;
	// Ends all these movements at once, for a player who does not wait for them: each block then lies on its cell, and
	// each group has combined.
	void Settle();

	static void PlayScaleEffect(Object &block);
	// Makes a new block spring up: it starts a little smaller, and overshoots before it rests.
	static void PopOut(Object &block);
	// To be called when the ground of a cell has changed. Updates the look of the element there, and starts what the
	// element does if its ground is open now.
	void ShowGroundOf(Cell cell);

protected:
	void OnCreated() override;
	void OnFrame() override;

private:
	struct Meeting {
		Board::Group group;
		Cell cell;
		double time; // when the group combines, in game time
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
	std::vector<Meeting> mMeetings; // groups that are coming together, the oldest first

	DESCRIBED(TileMapEdit, Component)
};
