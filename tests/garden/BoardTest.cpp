#include "garden/rules/Board.h"
#include "garden/SmallBook.h"

#include <gtest/gtest.h>

#include <functional>

namespace {
// Three levels of a flower, a big stone, a rock that stays, an isotope pair, a building and what leads to it, an
// element whose results the server gives, and a universal one.
const SmallBook book({
	{201, {.canCombine = true, .next = 202}},
	{202, {.canCombine = true, .next = 203}},
	{203, {}},
	{300, {.width = 2, .height = 2}},
	{301, {.isMovable = false}},
	{401, {.canCombine = true, .isotope = 9, .next = 203}},
	{402, {.canCombine = true, .isotope = 9, .next = 203}},
	{500, {.canCombine = true, .next = 501, .remainder = 201}},
	{501, {.width = 2, .height = 2, .isBuilding = true}},
	{600, {.canCombine = true, .next = 203, .isGivenByServer = true}},
	{734, {}},
});

// Drops the piece of one cell on another and lets a combine finish.
std::string AfterDrop(std::string_view text, Cell from, Cell to)
{
	Board board = Board::FromText(text, book);
	PieceId piece = board.At(from);
	Board::Drop drop = board.PlanDrop(piece, to);
	board.Carry(drop, piece, to);
	if (drop.kind == Board::Drop::Combines)
		board.Combine(drop.group, to);
	return board.ToText();
}
}

TEST(Board, WhatADropDoes)
{
	const struct {
		const char *what;
		const char *before;
		Cell from, to;
		const char *after;
	} cases[] = {
		{"three equal ones become one of the next level, where the carried one fell", "201 201 .\n. . 201", {2, 1},
			{1, 0}, ". 202 .\n. . ."},
		{"five become two", "201 201 .\n201 201 201", {2, 1}, {1, 1}, ". . .\n202 202 ."},
		{"four become one and leave one", "201 201 .\n201 . 201", {2, 1}, {0, 1}, ". . .\n202 201 ."},
		{"beside two equal ones is not on them", "201 201 .\n. . 201", {2, 1}, {2, 0}, "201 201 201\n. . ."},
		{"two are too few: the lower one steps aside", "201 . .\n. 201 .", {0, 0}, {1, 1}, ". . .\n201 201 ."},
		{"corners do not touch", "201 . .\n. 201 .\n. . 201", {2, 2}, {1, 1}, "201 . .\n201 201 .\n. . ."},
		{"another element steps aside, to the free place that is nearest", "203 202 .", {0, 0}, {1, 0}, "202 203 ."},
		{"a big one stays where it is", "203 300 .\n. . .", {0, 0}, {1, 0}, "203 300 .\n. . ."},
		{"so does one that cannot move", "203 301", {0, 0}, {1, 0}, "203 301"},
		{"a big one pushes all small ones that it covers", "300 . 201 202\n. . . .\n. . . .", {0, 0}, {2, 0},
			". 201 300 .\n. . . .\n. . . 202"},
		{"isotopes combine with each other", "401 402 401", {0, 0}, {1, 0}, ". 203 ."},
		{"a universal one stands for its partner", "734 201 201", {0, 0}, {1, 0}, ". 202 ."},
		{"and comes back as the leftover", "734 201 201 201", {0, 0}, {1, 0}, "734 202 . ."},
		{"a building needs one place, the rest changes", "500 500 500 500\n. . . .", {0, 0}, {1, 0},
			"201 501 . .\n. . . ."},
		{"parts of one that stands already are all left over", "500 500 500\n501 . .\n. . .", {0, 0}, {1, 0},
			"201 201 201\n501 . .\n. . ."},
		{"also where a second one would have no place", "501 . 500\n. . 500\n. . 500", {2, 0}, {2, 1},
			"501 . 201\n. . 201\n. . 201"},
		{"the server gives these results", "600 600 600 600", {0, 0}, {1, 0}, ". 600 . ."},
		{"off the board it goes back", "201 202", {0, 0}, {2, 0}, "201 202"},
	};
	for (const auto &drop : cases)
		EXPECT_EQ(AfterDrop(drop.before, drop.from, drop.to), drop.after) << drop.what;
}

TEST(Board, ClosedGroundTakesNothingAndGivesNothing)
{
	Board board = Board::FromText("201 201 201 . .", book);
	board.GetLand().Set({3, 0}, {.fog = 1});
	board.GetLand().Set({4, 0}, {.area = 7});
	board.GetLand().LockArea(7);
	EXPECT_EQ(board.PlanDrop(board.At({0, 0}), {3, 0}).kind, Board::Drop::Refused);
	EXPECT_EQ(board.PlanDrop(board.At({0, 0}), {4, 0}).kind, Board::Drop::Refused);
	EXPECT_EQ(board.NearestFreeSpot({2, 0}, 1, 1), std::nullopt);
	board.GetLand().UnlockArea(7);
	EXPECT_EQ(board.NearestFreeSpot({2, 0}, 1, 1), (Cell{4, 0}));

	board.GetLand().Set({2, 0}, {.requiredHealth = 5});
	EXPECT_FALSE(board.CanPickUp(board.At({2, 0})));
	EXPECT_EQ(board.PlanDrop(board.At({0, 0}), {1, 0}).kind, Board::Drop::Moved) << "the sick one is no member";
	board.GetLand().Set({2, 0}, {.requiredHealth = 5, .health = 5});
	EXPECT_EQ(board.PlanDrop(board.At({0, 0}), {1, 0}).kind, Board::Drop::Combines);
	board.GetLand().Set({2, 0}, {.fog = 1});
	EXPECT_EQ(board.PlanDrop(board.At({0, 0}), {1, 0}).kind, Board::Drop::Moved) << "nor is the one in the fog";
}

TEST(Board, AGroupOnItsWayKeepsItsCellsAndJoinsNoOther)
{
	Board board = Board::FromText("201 201 201 201 .", book);
	Board::Drop first = board.PlanDrop(board.At({0, 0}), {1, 0});
	board.Carry(first, board.At({0, 0}), {1, 0});
	EXPECT_EQ(board.ToText(), "201 201 201 201 .") << "what would be saved now is the board before";
	PieceId late = board.Place(201, {4, 0});
	EXPECT_EQ(board.PlanDrop(late, {3, 0}).kind, Board::Drop::Refused);

	board.Remove(board.At({3, 0}));
	EXPECT_EQ(board.Combine(first.group, {1, 0}).members, 3) << "one has gone meanwhile";
	EXPECT_EQ(board.ToText(), ". 202 . . 201");
}

TEST(Board, WhenTooFewAreLeftOfAGroupTheyStayWhatTheyAre)
{
	Board board = Board::FromText("201 201 201", book);
	const Board::Drop drop = board.PlanDrop(board.At({0, 0}), {1, 0});
	board.Carry(drop, board.At({0, 0}), {1, 0});
	board.Remove(board.At({2, 0}));
	EXPECT_EQ(board.Combine(drop.group, {1, 0}).members, 0);
	EXPECT_EQ(board.ToText(), "201 201 .");
	EXPECT_TRUE(board.CanPickUp(board.At({0, 0})));
}

TEST(Board, RoomIsSearchedInRings)
{
	Board board(45, 45, book);
	EXPECT_EQ(board.NearestFreeSpot({10, 10}, 1, 1), (Cell{10, 10}));
	board.Place(201, {10, 10});
	EXPECT_EQ(board.NearestFreeSpot({10, 10}, 1, 1), (Cell{9, 10}));
	EXPECT_EQ(board.NearestFreeSpot({10, 10}, 2, 2), (Cell{11, 10}));
	EXPECT_EQ(board.NearestFreeSpot({10, 10}, 1, 1, {.taken = {{{9, 10}}}}), (Cell{11, 10}));
	EXPECT_EQ(board.NearestFreeSpot({-3, 60}, 1, 1), (Cell{0, 44}));

	Board full = Board::FromText("500 500 500", book);
	EXPECT_TRUE(full.PlanDrop(full.At({0, 0}), {1, 0}).lacksRoom);
}

TEST(Board, AWholeBoardMovesOrStays)
{
	Board board = Board::FromText(". 300 . 201\n. . . .\n203 . . 201", book);
	EXPECT_FALSE(board.MoveAll({-1, 0}));
	EXPECT_TRUE(board.MoveAll({0, 0}));
	board.Remove(board.At({0, 2}));
	board.GetLand().Set({2, 2}, {.requiredHealth = -1});
	EXPECT_FALSE(board.MoveAll({-1, 0})) << "nothing can ever stand on one of the cells";
	board.GetLand().Set({2, 2}, {.requiredHealth = 0});
	EXPECT_TRUE(board.MoveAll({-1, 0}));
	EXPECT_EQ(board.ToText(), "300 . 201 .\n. . . .\n. . 201 .");
	EXPECT_EQ(board.At({1, 1}), board.At({0, 0}));
}

// The game saves a board when the board reports a change, and not otherwise.
TEST(Board, WhateverChangesSaysSo)
{
	Board board = Board::FromText("201 . .\n. . .", book);
	const PieceId piece = board.At({0, 0});
	const std::pair<const char *, std::function<void()>> changes[] = {
		{"one comes", [&] { board.Place(202, {1, 0}); }},
		{"one becomes another", [&] { board.Change(piece, 203); }},
		{"one moves", [&] { board.MoveTo(piece, {0, 1}); }},
		{"all move", [&] { board.MoveAll({1, 0}); }},
		{"one goes", [&] { board.Remove(piece); }},
	};
	for (const auto &[what, change] : changes) {
		const std::string before = board.ToText();
		bool isTold = false;
		board.onChange = [&] { isTold = true; };
		change();
		EXPECT_NE(board.ToText(), before) << what;
		EXPECT_TRUE(isTold) << what;
	}
}

TEST(Board, AWindowGathersSoManyFromEverywhere)
{
	Board board = Board::FromText("201 . 201\n. 201 .", book);
	EXPECT_TRUE(board.Gather(201, 4).members.empty());
	const Board::Group group = board.Gather(201, 2);
	EXPECT_EQ(board.Combine(group, {0, 0}).results, 1) << "two are enough for it";
	EXPECT_EQ(board.ToText(), "202 . .\n. 201 .");
}

TEST(Board, AnElementThatNobodyKnowsKeepsItsCell)
{
	Board board = Board::FromText("999 201", book);
	EXPECT_EQ(board.PlanDrop(board.At({1, 0}), {0, 0}).kind, Board::Drop::Refused);
	EXPECT_EQ(board.ToText(), "999 201");
}
