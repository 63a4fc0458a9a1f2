#include "garden/PlayerMap.h"
#include "records/gs_board.h"
#include "support/BoardScene.h"

#include <gmock/gmock.h>

// A home board that is full but for the given number of cells, and a tree that gives something.
class NewBlocks : public BoardScene {
protected:
	void LeaveFree(int cells)
	{
		std::vector<std::pair<Cell, int>> elements;
		for (int i = 0; i < 45 * 45 - cells; i++)
			elements.push_back({{i % 45, i / 45}, 605});
		AnswerWith(elements);
	}
	TileMapEdit &Blocks() { return *TileMapEditorManager::instance->Elements(); }
	int Count(int element)
	{
		int count = 0;
		for (PieceId piece : board().Pieces())
			count += board().Find(piece)->element == element;
		return count;
	}

	const Cell tree{20, 20};
};

TEST_F(NewBlocks, ComeAllOrNone)
{
	LeaveFree(2);
	EXPECT_FALSE(Blocks().CreateBlocksAround({601, 601, 601}, tree, {.source = BlockAt(tree)}));
	EXPECT_EQ(Count(601), 0);
	EXPECT_TRUE(Blocks().CreateBlocksAround({601, 601}, tree, {.source = BlockAt(tree)}));
	EXPECT_EQ(Count(601), 2);
}

TEST_F(NewBlocks, ComeAsThereIsRoom)
{
	LeaveFree(2);
	const std::vector<int> given{601, 602, 603};
	int next = 0;
	EXPECT_FALSE(Blocks().CreateBlocksAround2(given, next, *BlockAt(tree)));
	EXPECT_EQ(next, 2);
	Blocks().RemoveBlockAt({0, 0});
	EXPECT_TRUE(Blocks().CreateBlocksAround2(given, next, *BlockAt(tree)));
	EXPECT_EQ(Count(603), 1);
	EXPECT_FALSE(Blocks().CreateBlockAround3X3(601, *BlockAt(tree)));
	Blocks().RemoveBlockAt({21, 21});
	EXPECT_TRUE(Blocks().CreateBlockAround3X3(601, *BlockAt(tree)));
}

TEST_F(NewBlocks, WaitInABubbleWithoutRoom)
{
	LeaveFree(0);
	Blocks().CreateBlockNear(tree, 601);
	Blocks().CreateBlockNear(tree, 602);
	const auto &bubbles = TileMapEditorManager::instance->GetMap()->bubbles;
	ASSERT_EQ(bubbles.size(), 1u);
	EXPECT_THAT(bubbles[0]->iBlockIDs, testing::ElementsAre(601, 602));
}

TEST_F(NewBlocks, WaitInABubbleWhenTheyAreLargerThanWhatTheyAreMadeOf)
{
	constexpr int Part = 777, Whole = 778; // two cells wide
	LeaveFree(0);
	const Cell one = tree, beside = tree + Cell{1, 0}, apart = tree + Cell{4, 0};
	for (Cell cell : {one, beside, apart}) {
		Blocks().RemoveBlockAt(cell);
		Blocks().CreateBlockAt(cell, Part);
	}
	player.Drag(PlaceOf(apart), PlaceOf(beside));
	player.Pass(1);
	EXPECT_EQ(Count(Part), 0);
	const auto &bubbles = TileMapEditorManager::instance->GetMap()->bubbles;
	ASSERT_EQ(bubbles.size(), 1u);
	EXPECT_THAT(bubbles[0]->iBlockIDs, testing::ElementsAre(Whole));
}
