#pragma once

#include "garden/rules/Cell.h"
#include "garden/rules/ElementBook.h"
#include "garden/rules/ElementId.h"
#include "garden/rules/Land.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// The number of a piece on a board; 0 is no piece. Numbers are not used twice.
using PieceId = int;

// One element on the board.
struct Piece {
	PieceId id = 0;
	int element = 0; // the number of its element, including the count
	Area area;       // its cells; a carried piece keeps them until it is dropped
	const ElementRule *rule = nullptr;
	bool isSliding = false; // on its way here: nothing can be dropped on it, and it cannot be picked up
	bool isJoining = false; // on its way into a combine: it cannot be part of another one
	bool isAway = false;    // flies to something that takes it in; it keeps its cell until then, and nobody can use it
};

// The game board itself: elements on their cells, and the rules by which they move, push each other aside and combine.
// It has no clock, no picture and no server; the board's scene components show what it decides. What stands here is
// what is saved.
class Board {
public:
	Board(int width, int height, const ElementBook &book);
	Board(Board &&) = default; // no copies: onChange would announce their changes as the board's

	// Called when an element has appeared, disappeared, moved or become another one. The land reports its own changes.
	Handler<> onChange;
	Land &GetLand() { return mLand; }
	const Land &GetLand() const { return mLand; }

	// Puts an element onto a cell, whatever the ground there. Returns 0 when something is in its way or it would reach
	// beyond the board. An element that the book does not know keeps its cell, so that it is not lost.
	PieceId Place(int element, Cell cell);
	void Remove(PieceId piece);
	void Change(PieceId piece, int element); // another element of the same size in its place
	bool MoveTo(PieceId piece, Cell cell);   // false when something is in the way
	// Moves all pieces by `way`. Not possible when one would leave the board, or come to lie on ground that is sick or
	// can never hold anything.
	bool CanMoveAll(Cell way) const;
	bool MoveAll(Cell way);
	void SetSliding(PieceId piece, bool isSliding);
	void SetAway(PieceId piece, bool isAway);

	// Returns a piece, or null if it is gone.
	const Piece *Find(PieceId piece) const;
	PieceId At(Cell cell) const; // the piece that covers the cell
	PieceId AnchoredAt(Cell cell) const;
	std::vector<PieceId> Pieces() const; // row by row
	int Count() const { return mCount; }
	// Whether any group is coming together to combine.
	bool IsCombining() const;

	bool IsOpen(PieceId piece) const { return mLand.IsOpen(mPieces[piece].area); }
	bool CanPickUp(PieceId piece) const;

	// Returns the rule of an element, or null if the book does not know it.
	const ElementRule *RuleOf(int element) const { return mBook.Find(elementId::KindOf(element)); }
	// The area that an element would cover with its anchor on this cell; one cell for an unknown element.
	Area AreaOf(int element, Cell cell) const;

	// Exceptions for a search for room: areas that count as taken, and pieces that count as absent.
	struct Room {
		std::vector<Area> taken;
		std::vector<PieceId> absent;
	};
	bool IsFree(const Area &area, const Room &room = {}) const;
	// The nearest free place for something of this size: rings around the start, in a fixed order.
	std::optional<Cell> NearestFreeSpot(Cell start, int width, int height, const Room &room = {}) const;

	// Equal elements that touch, beginning with the piece itself as if it lay on the given cell.
	struct Group {
		std::vector<PieceId> members;
		int element = 0; // the element as which they combine; a universal piece counts as its partner
	};
	Group GroupOf(PieceId piece, Cell cell) const;
	// The group that dropping the piece here would combine; empty when it would not.
	Group CombiningAt(PieceId piece, Cell cell) const;
	// `count` pieces of an element, wherever they lie on open ground; empty when there are fewer.
	Group Gather(int element, int count) const;

	struct Push {
		PieceId piece;
		Cell to;
	};
	// What happens when a carried piece is let go over a cell. Refused: it goes back, and nothing changes.
	struct Drop {
		enum Kind { Refused, Moved, Combines } kind = Refused;
		std::vector<Push> pushes;
		Group group;
		// Why a group does not combine: the building that it would become has no place, or the player has no room for
		// the result.
		bool lacksRoom = false;
		bool isBagFull = false;
	};
	Drop PlanDrop(PieceId piece, Cell cell) const;
	// Carries out what PlanDrop has returned: moves the piece, and those that it pushes, to their new cells. A group
	// that combines is marked as joining, and keeps its cells until Combine.
	void Carry(const Drop &drop, PieceId piece, Cell cell);

	struct Made {
		int element;
		PieceId piece; // 0: there was no room, the element floats in a bubble
	};
	struct Outcome {
		int members = 0;
		int results = 0; // how many new elements come of it, including those that the server or an egg gives
		std::vector<Made> made;
		std::vector<Made> leftovers;
	};
	// Turns a group into its results and leftovers around a cell. Members that have gone meanwhile do not count; when
	// too few are left, they stay what they are, and the outcome has no members.
	Outcome Combine(const Group &group, Cell cell);

	// A board as text: rows of element numbers, "." or 0 for an empty cell, separated by blanks or commas.
	static Board FromText(std::string_view text, const ElementBook &book);
	std::string ToText() const;

private:
	bool IsUniversal(const Piece &piece) const;
	bool AreEqual(const Piece &one, const Piece &other) const;
	void AddToGroup(PieceId piece, const Area &area, std::vector<bool> &isIn, Group &group) const;
	bool MeetsEqual(const Piece &piece, const Area &area) const;
	bool HasBuilding(int element) const;
	std::vector<PieceId> Under(const Area &area, PieceId except) const;
	void Cover(const Area &area, PieceId piece);
	Made MakeNear(int element, Cell cell, int width, int height);

	Land mLand;
	const ElementBook &mBook;
	std::vector<Piece> mPieces; // by their numbers; removed pieces leave gaps
	std::vector<PieceId> mCells;
	int mCount = 0;
};
