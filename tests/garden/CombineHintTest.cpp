#include "garden/rules/CombineHint.h"
#include "garden/SmallBook.h"
#include "garden/rules/Board.h"

#include <gtest/gtest.h>

namespace {
const SmallBook hintBook({{601, {.canCombine = true, .next = 602}}, {602, {.canCombine = true, .next = 603}}, {603, {}},
	{735, {}}, {999, {.isMovable = false}}});
}

// What the tutorials show must work, or the player drags for ever.
TEST(CombineHint, ShowsADragThatCombines)
{
	struct Case {
		const char *what, *board;
		std::optional<std::pair<Cell, Cell>> hint;
	} cases[] = {
		{"one apart, two that touch", "601 601 . . 601", {{{4, 0}, {1, 0}}}},
		{"all apart: two come together first", "601 . . 601 .\n. . . . .\n. . . . 601", {{{0, 0}, {2, 0}}}},
		{"two pairs: from one to the other", "601 601 . 601 601", {{{0, 0}, {3, 0}}}},
		{"three that touch: the one at the edge", "601 601 601", {{{0, 0}, {1, 0}}}},
		{"two are too few", "601 601 .", {}},
		{"and so are two apart", "601 . 601", {}},
		{"what cannot combine", "603 603 603", {}},
	};
	for (const Case &test : cases) {
		SCOPED_TRACE(test.what);
		const Board board = Board::FromText(test.board, hintBook);
		const int element = board.Find(board.Pieces()[0])->element;
		const std::optional<CombineHint> hint = FindCombineHint(board, element);
		ASSERT_EQ(bool(hint), bool(test.hint));
		if (hint) {
			EXPECT_EQ(std::pair(hint->from, hint->to), *test.hint);
		}
	}
}

TEST(CombineHint, TheNearestMoveThatLeadsToAWantedElement)
{
	struct Case {
		const char *what, *board;
		std::optional<std::pair<Cell, Cell>> hint;
	} cases[] = {
		{"the lone one goes to the pair", "601 . . 601 601 . .", {{{0, 0}, {3, 0}}}},
		{"any level helps", "603 . 602 602 . 602 .\n. . . . . . .\n601 601 . . 601 . .", {{{5, 0}, {2, 0}}}},
		{"what is wanted is not used up", "603 603 603 601 601 . .", {}},
		{"the third is too far away", "601 601 . . . . . . . . 601", {}},
	};
	for (const Case &test : cases) {
		const std::optional<CombineHint> hint = FindMoveTowards(Board::FromText(test.board, hintBook), 603, {0, 0});
		EXPECT_EQ(hint ? std::optional(std::pair(hint->from, hint->to)) : std::nullopt, test.hint) << test.what;
	}
}

// A player who follows the hints combines five at once in the end, and never three before.
TEST(CombineHint, GathersFiveOneAfterTheOther)
{
	for (const char *drawing : {"601 . . 601 . .\n. . . . . .\n. 601 . . 601 601", "601 601 601 601 601",
			 "602 602 602 602 . .\n601 . 601 601 . .\n601 . . . . 601"}) {
		SCOPED_TRACE(drawing);
		Board board = Board::FromText(drawing, hintBook);
		Board::Drop drop;
		for (int move = 0; move < 5 && drop.kind != Board::Drop::Combines; move++) {
			const std::optional<CombineHint> hint = FindGathering(board, 5, {0, 0});
			ASSERT_TRUE(hint) << board.ToText();
			const PieceId piece = board.AnchoredAt(hint->from);
			drop = board.PlanDrop(piece, hint->to);
			ASSERT_NE(drop.kind, Board::Drop::Refused);
			board.Carry(drop, piece, hint->to);
		}
		EXPECT_EQ(drop.group.members.size(), 5u) << board.ToText();
	}
	EXPECT_FALSE(FindGathering(Board::FromText("601 601 601 601 602", hintBook), 5, {0, 0}));
	EXPECT_FALSE(FindGathering(Board::FromText("602 602 . 602", hintBook), 3, {0, 0}, 602)) << "those are wanted";
}

TEST(CombineHint, AUniversalElementGoesToTheNearestPair)
{
	const Board board = Board::FromText("602 . 735 . .\n. . . . 602\n. . . . 602", hintBook);
	const std::optional<CombineHint> hint = FindUniversalHint(board, 735, 602);
	ASSERT_TRUE(hint);
	EXPECT_EQ(hint->to, (Cell{4, 1})) << "a single one is nearer, but that would not combine";
	EXPECT_FALSE(FindUniversalHint(Board::FromText("602 735 . 602", hintBook), 735, 602));
}
