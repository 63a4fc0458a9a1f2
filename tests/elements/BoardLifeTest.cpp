#include "config/DailyTaskFactory.h"
#include "elements/ElementOperation.h"
#include "elements/FreeLayer.h"
#include "engine/WorldSprite.h"
#include "engine/draw/Atlas.h"
#include "garden/TaskReports.h"
#include "garden/rules/ElementId.h"
#include "records/kept_unsaved.h"
#include "support/LiveBoard.h"
#include "windows/SampleTipsSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <set>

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

TEST_F(BoardLife, WhatCanDoNothingYetSaysWhatItIs)
{
	Begin({{{18, 20}, 216}, {{22, 20}, 1240}, {{26, 20}, 7935}}); // no customer, no butterfly, no turtle
	for (const auto &[column, line] : {std::pair(18, "Flower shop\nCustomers bring their orders here."),
			 {22, "Flower bed\nIt is waiting for a butterfly."}, {26, "Turtle's favourite\nCarry it to the turtle."}}) {
		Tap({column, 20});
		EXPECT_EQ(player.Read("SampleTips/Context"), line);
	}
	const Ref<Object> notice = FindObject("SampleTips");
	const Vec3 place = notice->LocalPosition();
	player.Click(PlaceOf({22, 20}));
	EXPECT_EQ(FindObject("SampleTips"), notice) << "with quick taps it would flash";
	EXPECT_EQ(notice->LocalPosition(), place);
	player.Press(PlaceOf({26, 20}));
	player.MoveTo(PlaceOf({24, 22}));
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees("SampleTips")) << "it would lie over the place to which the player carries it";
	SampleTipsSgl::Open("New mail");
	player.Release();
	player.Drag(PlaceOf({24, 22}), PlaceOf({26, 20}));
	player.Pass(0.1f);
	EXPECT_TRUE(player.Sees("SampleTips")) << "which has nothing to do with the board";
	Tap({22, 20});
	EXPECT_TRUE(player.Sees("SampleTips"));
	OpenWindow(enFuncName_FenroStaytuned);
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees("SampleTips")) << "it would lie over the window";
}

TEST_F(BoardLife, APanelShowsTheStepsOfAWork)
{
	constexpr Cell ruin{20, 20}, wheel{24, 20};
	Begin({{ruin, 860}, {wheel, 843}});
	Tap(ruin);
	const Ref<Object> first = BlockAt(ruin)->Find("BlockProsess/Root/TipUI/Steps/slider2");
	EXPECT_EQ(first->Get<WorldSprite>()->sprite->name, "bar_red");
	Tap(wheel);
	const Ref<Object> lines = BlockAt(wheel)->Find("BlockProsess/Root/TipUI/Steps/LineRoot");
	EXPECT_EQ(lines->Children().size(), 1) << "one is done, the second of three is under way";
}

TEST_F(BoardLife, AGroupOnItsWayTogetherHearsNothing)
{
	Begin({{{22, 22}, 606}, {{23, 22}, 606}, {{25, 22}, 606}});
	player.Press(PlaceOf({25, 22}));
	player.MoveTo(PlaceOf({23, 22}));
	player.Release();
	ASSERT_TRUE(board().IsCombining());
	player.Click(PlaceOf({22, 22})); // the fruit over the tree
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

TEST_F(BoardLife, WhateverTheTasksOfTheDayAskForIsCountedWhenItIsDone)
{
	constexpr int Drops = 691, Leaves = 821, Coin = 681, Stick = 671, Purchase = 151, Gold = 152;
	std::set<int> counted{Purchase, Gold}; // purchases and gold have tests of their own
	const std::vector<std::pair<int, int>> rows{{19, 602}, {21, 622}, {24, 642}};
	std::vector<std::pair<Cell, int>> elements{
		{{24, 21}, Coin}, {{26, 21}, Stick}, {{27, 24}, Drops}, {{24, 24}, Leaves}};
	for (const auto &[y, flower] : rows)
		for (const int x : {18, 19, 21})
			elements.push_back({{x, y}, flower});
	Begin(elements);
	board().GetLand().Set({30, 30}, {.requiredHealth = 90});
	for (const Cell cell : {Cell{24, 21}, {26, 21}, {27, 24}, {24, 24}})
		Tap(cell);
	player.Click(PlaceOf({24, 24}) + Vec2(0, 70)); // sends a bee to clear the leaves
	player.Pass(1);
	for (const auto &[y, flower] : rows) {
		player.Press(PlaceOf({21, y}));
		player.MoveTo(PlaceOf({19, y}));
		player.Release();
		player.Pass(1);
	}
	const Ref<ActorAI> drop =
		FreeLayer::GetInstance().Create<ActorAI>(eAI_Drop, boardView::Middle(), elementId::WaterDrop);
	player.Pass(0.1f);
	player.Click(Vec2(camera().WorldToScreen(drop->GetObject().Position())));
	player.Pass(1);
	Kept::Unsaved page; // no server has answered, so all reports are still there
	TaskReports::GetInstance().Note(page);
	for (const std::string &report : page.reports)
		if (const auto done = Decode<GSProto::CMD_IMESSAGELAYER_CS>(report);
			done.iIMessageLayerMethodID == GSProto::enIMessageLayerMethodID_playerDayTaskAdd)
			counted.insert(done.iParamType);
	for (int id = 1; id < 100; id++) {
		const auto &task = DailyTaskFactory::GetInstance().GetDayTaskItem(id);
		EXPECT_TRUE(!task || counted.contains(task->mTaskFinishType)) << "nothing done here counts for task " << id;
	}
}
