#include "garden/rules/Search.h"
#include "garden/SmallBook.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
// Two levels of a flower, an element that stands for the second one, a large stone, a rock that stays, and an element
// with a count.
const SmallBook searchBook({
	{201, {.canCombine = true, .next = 202}},
	{202, {}},
	{210, {.isotope = 202}},
	{300, {.width = 2, .height = 2}},
	{301, {.isMovable = false}},
	{300000, {}},
});

PieceId At(const Board &board, Cell cell)
{
	return board.At(cell);
}
}

TEST(Search, FindsWhatLiesOnOpenGround)
{
	Board board = Board::FromText("201 210 300007\n. 201 .\n202 . 300009", searchBook);
	EXPECT_EQ(FindOpen(board, 202), At(board, {0, 2}));
	EXPECT_EQ(FindOpenOrIsotope(board, 202), At(board, {1, 0})) << "another one stands for it";
	EXPECT_EQ(FindOpen(board, 300001), At(board, {2, 0})) << "whatever its count";
	EXPECT_EQ(FindOpen(board, 301), 0);

	EXPECT_THAT(ElementsOn(board), ElementsAre(201, 210, 300007, 202, 300009));
	EXPECT_EQ(NearestCellOf(board, 201, {2, 1}), (Cell{1, 1}));
	EXPECT_EQ(NearestCellOf(board, 300009, {0, 0}), (Cell{2, 2}));
	EXPECT_EQ(NearestCellOf(board, 300000, {0, 0}), std::nullopt) << "here the count matters";

	board.GetLand().Set({0, 0}, {.fog = 1});
	EXPECT_THAT(CellsOf(board, 201), ElementsAre(Cell{1, 1}));
	EXPECT_THAT(CellsOf(board, 201, true), ElementsAre(Cell{0, 0}, Cell{1, 1}));
	board.GetLand().Set({1, 1}, {.area = 5});
	board.GetLand().LockArea(5);
	EXPECT_EQ(FindOpen(board, 201), 0);
	EXPECT_EQ(FindAnywhere(board, 201), At(board, {0, 0}));
}

TEST(Search, NewElementsLieNearAndBesideTheirLike)
{
	const Board board = Board::FromText("201 . . . .\n"
										". . . . .\n"
										". . 301 . .\n"
										". . . . .\n"
										"201 . . . .",
		searchBook);
	const Area all{{0, 0}, 5, 5};
	const Cell middle{2, 2};
	EXPECT_THAT(SpotsFor(board, {202, 202}, middle), ElementsAre(Cell{1, 2}, Cell{3, 2}));
	EXPECT_THAT(SpotsFor(board, {201, 201}, middle, all), ElementsAre(Cell{1, 0}, Cell{0, 1}));
	EXPECT_THAT(SpotsFor(board, {202}, middle, all), ElementsAre(Cell{1, 2})) << "these do not combine";
	EXPECT_THAT(SpotsFor(board, {300, 300, 300, 300, 300}, middle), testing::SizeIs(4)) << "until there is no room";
	EXPECT_EQ(FindEmptyBlock(board, 1, 1), (Cell{1, 1})) << "around the middle of the board, row by row";
	EXPECT_FALSE(HasEmptyBlockPredistribution(Board::FromText("201 301", searchBook)));
	EXPECT_EQ(FreeSpotBeside(board, {middle}, 202), (Cell{1, 1}));
	EXPECT_EQ(FreeSpotBeside(board, {middle}, 300), (Cell{3, 1}));
}

TEST(Search, ARowOfEqualElementsGoesOn)
{
	const Board board = Board::FromText(". . .\n201 . .\n. . .", searchBook);
	EXPECT_EQ(FreeCellInLine(board, {1, 1}, 201), (Cell{2, 1}));
	EXPECT_EQ(FreeCellInLine(board, {0, 0}, 201), (Cell{1, 0})) << "there is no room in line";
	EXPECT_EQ(FreeCellInLine(Board::FromText(". 201\n201 201", searchBook), {1, 1}, 202), (Cell{0, 0}));
	EXPECT_EQ(FreeCellInLine(Board::FromText("201 201 .\n201 . 201\n. 201 .", searchBook), {1, 1}, 202), (Cell{2, 0}))
		<< "or else row by row";
}

TEST(Search, FogGoesOnFromWhatCanBeMoved)
{
	Board board = Board::FromText("301 201 201 301 201\n"
								  ". . 202 . .\n"
								  "202 . . . .",
		searchBook);
	for (int x = 1; x < 5; x++)
		board.GetLand().Set({x, 0}, {.fog = 1});
	board.GetLand().Set({2, 1}, {.fog = 1});
	board.GetLand().Set({0, 2}, {.fog = 1});
	auto piece = [&](int x, int y) { return At(board, {x, y}); };
	EXPECT_THAT(FogGroup(board, piece(1, 0)), ElementsAre(piece(1, 0), piece(2, 0), piece(3, 0), piece(2, 1)));
	EXPECT_EQ(WhatHoldsFog(board, piece(2, 0)), piece(0, 0));
	EXPECT_EQ(WhatHoldsFog(board, piece(0, 2)), 0);
}
