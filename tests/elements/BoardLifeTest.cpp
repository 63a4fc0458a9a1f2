#include "elements/ElementOperation.h"
#include "support/LiveBoard.h"

namespace {
class TapCount : public ElementOperation {
public:
	using ElementOperation::ReplaceBlock;
	bool OnClickTrigger() override
	{
		SetCount(Count() + 1);
		return false;
	}

	DESCRIBED(TapCount, ElementOperation)
};
DESCRIBE(TapCount)
}

// What elements do on the real board when they are tapped, and by themselves.
using BoardLife = LiveBoard;

TEST_F(BoardLife, ATappedCoinIsGoldAndIsGone)
{
	Begin({{{22, 22}, 682}});
	Tap({22, 22});
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Gold), 30);
	EXPECT_EQ(At({22, 22}), 0);
	player.SavePicture(testing::TempDir() + "/coin.png");
}

TEST_F(BoardLife, ATreeGivesWhatHangsOverItThenRestsAndIsATreeAgain)
{
	Begin({{{22, 22}, 606}, {{25, 22}, 645}});
	player.Pass(0.2f);
	player.SavePicture(testing::TempDir() + "/ready.png");
	Tap({22, 22});
	EXPECT_EQ(At({22, 22}), 616) << "it rests";
	EXPECT_GT(board().Count(), 2) << "what it gave lies around it";
	player.Pass(20);
	player.SavePicture(testing::TempDir() + "/resting.png");
	EXPECT_EQ(At({22, 22}), 616);
	const int experience = BoardCounters::GetInstance().Get(eP_Exp);
	player.Pass(41);
	EXPECT_EQ(At({22, 22}), 606);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Exp), experience) << "that it wakes is nothing new";
}

TEST_F(BoardLife, AGroupOnItsWayTogetherHearsNothing)
{
	Begin({{{22, 22}, 606}, {{23, 22}, 606}, {{25, 22}, 606}});
	player.Press(PlaceOf({25, 22}));
	player.MoveTo(PlaceOf({23, 22}));
	player.Release();
	ASSERT_TRUE(board().IsCombining());
	player.Click(PlaceOf({22, 22})); // the fruit over it
	player.Pass(1);
	EXPECT_EQ(board().Count(), 1);
	EXPECT_EQ(At({23, 22}), 607);
}

TEST_F(BoardLife, ABeeClearsLeavesForEnergyAndFindsCoins)
{
	Begin({{{22, 22}, 821}, {{24, 22}, 822}});
	Tap({22, 22});
	player.SavePicture(testing::TempDir() + "/work.png");
	player.Click(PlaceOf({22, 22}) + Vec2(0, 70));
	player.Pass(1);
	player.SavePicture(testing::TempDir() + "/working.png");
	EXPECT_EQ(At({22, 22}), 831);
	EXPECT_EQ(TileMapEditorManager::m_InProgressWorkerNum, 1);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Energy), 7);
	player.Pass(10);
	EXPECT_EQ(At({22, 22}), 682);
	EXPECT_EQ(TileMapEditorManager::m_InProgressWorkerNum, 0);
}

TEST_F(BoardLife, WhatFindsNoRoomStaysInsideForTheNextTap)
{
	std::vector<std::pair<Cell, int>> elements;
	for (Cell cell; cell.y < 45; cell.y++)
		for (cell.x = 0; cell.x < 45; cell.x++)
			elements.push_back({cell, cell == Cell{22, 22} ? 645 : 603});
	Begin(elements);
	auto makeRoom = [&](Cell cell) { TileMapEditorManager::instance->Elements()->RemoveBlockAt(cell); };
	Tap({22, 22});
	EXPECT_EQ(At({22, 22}), 645);
	makeRoom({23, 22});
	Tap({22, 22});
	EXPECT_EQ(At({23, 22}), 681) << "the first of two coins";
	EXPECT_EQ(At({22, 22}), 645);
	makeRoom({21, 22});
	Tap({22, 22});
	EXPECT_EQ(At({21, 22}), 681);
	EXPECT_EQ(At({22, 22}), 655) << "now it is empty, and rests";
}

TEST_F(BoardLife, ACountIsPartOfTheElementAndGoesOnInWhatTakesItsPlace)
{
	constexpr int Squirrel = 200000;
	Begin({{{22, 22}, Squirrel}, {{25, 22}, 603}});
	const Ref<TapCount> taps = BlockAt({22, 22})->Add<TapCount>();
	Tap({22, 22});
	EXPECT_EQ(At({22, 22}), Squirrel + 1);
	taps->ReplaceBlock(Squirrel);
	EXPECT_EQ(At({22, 22}), Squirrel + 1);
	BlockAt({22, 22})->Add<TapCount>().ReplaceBlock(Squirrel + 3);
	EXPECT_EQ(At({22, 22}), Squirrel + 3) << "one that has a count of its own";
	EXPECT_THROW(BlockAt({25, 22})->Add<TapCount>().OnClickTrigger(), std::logic_error);
	EXPECT_EQ(At({25, 22}), 603);
}
