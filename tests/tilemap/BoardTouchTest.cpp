#include "board/BoardTouch.h"
#include "board/BoardView.h"
#include "core/GlobalEventManager.h"
#include "engine/draw/Window.h"
#include "engine/input/Touches.h"
#include "garden/ElementFactory.h"
#include "garden/rules/Search.h"
#include "support/BoardScene.h"
#include "tilemap/BlockSet.h"
#include "tilemap/CameraHandler.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// Fingers on a home board with two kinds of flowers, one shop that is too large to push, a pond and a lot of room.
class BoardTouchTest : public BoardScene {
protected:
	BoardTouchTest()
	{
		AnswerWith({{seedling, 601}, {flower, 603}, {shop, 216}}, eMM_MainGame, {sea});
		Listen(EVENT_MAP_TOUCH_BLOCK, "touched");
		Listen(EVENT_MAP_CLICK_BLOCK, "tapped");
		Listen(EVENT_MAP_EDIT_CHECK_DELETE, "let go");
		Listen(EVENT_MAP_EDIT_BLOCK_PUT_SUCCESS, "put");
	}

	int ElementAt(Cell cell) { return board().At(cell) ? board().Find(board().At(cell))->element : 0; }
	void Carry(Cell from, Vec2 to)
	{
		player.Press(PlaceOf(from));
		player.MoveTo(to);
	}

	const Cell seedling{22, 20}, flower{24, 22}, shop{18, 22}, sea{25, 18};
	std::vector<std::string> heard;

private:
	void Listen(int event, const char *name)
	{
		GlobalEventManager::GetInstance().SubscribeEvent(event, [this, name](int, const Value &what) {
			const Ref<Object> block = what.AsRef<Object>();
			heard.push_back(name + (block ? " " + block->Name() : std::string()));
		});
	}
};

TEST_F(BoardTouchTest, ATouchSelectsAndASecondOneLetsGo)
{
	player.Click(PlaceOf(seedling));
	EXPECT_EQ(BoardTouch::GetInstance().SelectedBlock(), BlockAt(seedling));
	player.Pass(1);
	player.Click(PlaceOf(seedling));
	EXPECT_FALSE(BoardTouch::GetInstance().SelectedBlock());
	player.Click(PlaceOf({21, 22}));
	EXPECT_THAT(
		heard, ElementsAre("touched 22_20", "tapped 22_20", "let go 22_20", "touched", "tapped 22_20", "touched"));
}

TEST_F(BoardTouchTest, QuickTapsAllCount)
{
	for (int i = 0; i < 4; i++)
		player.Click(PlaceOf(seedling));
	EXPECT_EQ(std::ranges::count(heard, "tapped 22_20"), 4);
}

TEST_F(BoardTouchTest, ABlockIsPutDownAndPushesAnotherAside)
{
	Carry(seedling, PlaceOf(flower));
	EXPECT_GT(BlockAt(seedling)->LocalPosition().y, 1) << "it floats over the others";
	player.Release();
	player.Pass(1);
	EXPECT_EQ(ElementAt(flower), 601);
	EXPECT_EQ(ElementAt({23, 22}), 603);
	EXPECT_LT(glm::distance(PlaceOf(flower), Vec2(camera().WorldToScreen(BlockAt(flower)->Position()))), 1);
	EXPECT_THAT(heard, ElementsAre("touched 22_20", "let go 22_20", "put", "let go 24_22"));
}

TEST_F(BoardTouchTest, ABlockIsPutDownAlsoWhereItCombines)
{
	for (Cell cell : {Cell{20, 18}, Cell{21, 18}})
		TileMapEditorManager::instance->Elements()->CreateBlockAt(cell, 601);
	player.Drag(PlaceOf(seedling), PlaceOf({21, 18}));
	EXPECT_THAT(heard, testing::Contains("put"));
	player.Pass(1);
	EXPECT_EQ(board().Count(), 3) << "three have become one";
}

// A block that was put down slides into its place for a moment, and a group takes a moment to come together.
TEST_F(BoardTouchTest, AQuickHandPicksUpWhatHasNotArrivedYet)
{
	const Cell place{23, 19}, meeting{21, 18}, goal{20, 21}, nextGoal{19, 20};
	for (Cell cell : {Cell{20, 18}, meeting})
		TileMapEditorManager::instance->Elements()->CreateBlockAt(cell, 601);
	const Vec2 before = PlaceOf(shop);
	player.Drag(PlaceOf(flower), PlaceOf(place));
	Carry(place, PlaceOf(goal));
	player.Pass(0.1f);
	EXPECT_GT(BlockAt(place)->LocalPosition().y, 1) << "it floats below the finger";
	player.Release();

	player.Drag(PlaceOf(seedling), PlaceOf(meeting));
	player.Drag(PlaceOf(meeting), PlaceOf(seedling));
	player.Drag(PlaceOf(seedling), PlaceOf(nextGoal));
	player.Pass(2);
	EXPECT_EQ(ElementAt(goal), 603);
	EXPECT_EQ(ElementAt(nextGoal), 602) << "what the group has become";
	EXPECT_EQ(board().Count(), 3);
	EXPECT_EQ(PlaceOf(shop), before) << "the view has not moved";
}

TEST_F(BoardTouchTest, WhatIsPutDownGivesWayAboveItsFootUntilItRestsOrIsPickedUpAgain)
{
	for (Cell cell : {seedling, shop}) {
		SCOPED_TRACE(ElementAt(cell));
		const Ref<Object> block = BlockAt(cell), shown = block->Get<BlockSet>()->currentObject;
		const auto foot = [&] { return shown->Find("Picture")->Position().z - block->Position().z; };
		const float usual = foot();
		Carry(cell, PlaceOf(cell) + Vec2(0, 100));
		player.Release();
		player.Pass(0.1f);
		float flattest = 1;
		for (int frame = 0; frame < 10; frame++) {
			player.Pass(0.03f);
			EXPECT_NEAR(foot(), usual, 0.02f);
			flattest = std::min(flattest, shown->LocalScale().z);
		}
		EXPECT_LT(flattest, 0.95f);
		EXPECT_EQ(shown->LocalScale(), Vec3(1));
		EXPECT_EQ(shown->LocalPosition(), Vec3(0));
	}
	Carry(flower, PlaceOf(sea));
	player.Release(); // it slides back
	player.Pass(0.1f);
	Carry(flower, PlaceOf({24, 20}));
	EXPECT_EQ(BlockAt(flower)->Get<BlockSet>()->currentObject->LocalScale(), Vec3(1)) << "nothing weighs on it now";
}

TEST_F(BoardTouchTest, AQuickHandCombinesWithWhatItHasJustPutDown)
{
	const Cell first{20, 18}, beside{21, 18}, third{19, 21};
	for (Cell cell : {first, third})
		TileMapEditorManager::instance->Elements()->CreateBlockAt(cell, 601);
	player.Drag(PlaceOf(seedling), PlaceOf(beside));
	player.Drag(PlaceOf(third), PlaceOf(beside));
	player.Pass(2);
	EXPECT_EQ(ElementAt(beside), 602);
}

TEST_F(BoardTouchTest, WhereItCannotLieItComesBackFrom)
{
	for (Cell place : {shop, sea}) {
		Carry(seedling, PlaceOf(place));
		player.Release();
		player.Pass(1);
		EXPECT_EQ(ElementAt(seedling), 601);
		EXPECT_LT(glm::distance(PlaceOf(seedling), Vec2(camera().WorldToScreen(BlockAt(seedling)->Position()))), 1);
	}
}

TEST_F(BoardTouchTest, AtTheEdgeTheViewMovesOnOnceTheHandRests)
{
	const Vec2 edge = Window::DesignSize * Vec2(0.98f, 0.5f);
	const Vec2 before = PlaceOf(flower);
	Carry(seedling, edge);
	player.Pass(0.2f);
	EXPECT_EQ(PlaceOf(flower), before) << "whoever drops something there hits the place";
	player.Pass(0.7f);
	EXPECT_LT(PlaceOf(flower).x, before.x - 100);
	EXPECT_LT(glm::distance(edge, Vec2(camera().WorldToScreen(BlockAt(seedling)->Position()))), 1);
	player.MoveTo(Window::DesignSize / 2.f);
	player.Pass(0.1f);
	const Vec2 rested = PlaceOf(flower);
	player.Pass(0.5f);
	EXPECT_EQ(PlaceOf(flower), rested);
}

// A tutorial would like to show something else, by its block or by a part of the view.
TEST_F(BoardTouchTest, TheViewStaysBelowWhatIsCarried)
{
	const Vec2 goal = PlaceOf({20, 20});
	for (const CameraHandler::Target &wish : {CameraHandler::Target(BlockAt(flower)), {Vec2(0.2f, 0)}}) {
		const Vec2 before = PlaceOf(flower);
		Carry(seedling, goal);
		boardView::View()->Show(wish);
		player.Pass(1);
		EXPECT_EQ(PlaceOf(flower), before);
		player.MoveTo(PlaceOf(seedling));
		player.Release();
		player.Pass(1);
		EXPECT_NE(PlaceOf(flower), before) << "it waits until his hand rests";
	}
}

TEST_F(BoardTouchTest, WhatIsPickedUpAtTheEdgeMovesNothingUntilItHasLeftIt)
{
	const Vec2 edge = Window::DesignSize * Vec2(0.02f, 0.5f);
	camera().GetObject().SetPosition(camera().GetObject().Position() +
									 *camera().ScreenToRay(PlaceOf(seedling)).OnGround() -
									 *camera().ScreenToRay(edge).OnGround());
	player.Pass(0.1f);
	ASSERT_LT(glm::distance(PlaceOf(seedling), edge), 2);
	const Vec2 before = PlaceOf(flower);
	Carry(seedling, edge + Vec2(30, 30));
	player.Pass(1);
	EXPECT_EQ(PlaceOf(flower), before);
	player.MoveTo(Window::DesignSize / 2.f);
	player.MoveTo(edge);
	player.Pass(1);
	EXPECT_GT(PlaceOf(flower).x, before.x + 100);
}

TEST_F(BoardTouchTest, ASecondFingerLetsGo)
{
	Carry(seedling, PlaceOf({20, 20}));
	Input::Touch(TouchPhase::Began, {300, 300}, 1);
	player.Pass(1);
	EXPECT_EQ(ElementAt({20, 20}), 601);
}

TEST_F(BoardTouchTest, APalmOrAnotherWindowCombinesNothing)
{
	const Cell other{20, 20};
	for (Cell cell : {other, Cell{20, 21}})
		TileMapEditorManager::instance->Elements()->CreateBlockAt(cell, 601);
	const std::pair<const char *, std::function<void()>> interruptions[] = {
		{"a palm", [] { Input::Touch(TouchPhase::Began, {300, 300}, 1); }},
		{"another window", [] { Input::LoseFocus(); }},
	};
	for (const auto &[what, interrupt] : interruptions) {
		SCOPED_TRACE(what);
		Carry(seedling, PlaceOf(other));
		interrupt();
		player.Pass(1);
		EXPECT_EQ(board().Count(), 5);
		EXPECT_EQ(ElementAt(seedling), 601);
		Input::LoseFocus();
	}
	const PieceId house = board().At(shop);
	Carry(shop, PlaceOf({19, 22}));
	Input::LoseFocus();
	player.Pass(1);
	EXPECT_NE(board().Find(house)->area.anchor, shop) << "only the house itself had lain there";
	player.Drag(PlaceOf(seedling), PlaceOf(other));
	player.Pass(1);
	EXPECT_EQ(board().Count(), 3) << "three have become one";
}

TEST_F(BoardTouchTest, TouchesCanBeSwitchedOff)
{
	BoardTouch::GetInstance().SetTapwellAction(false);
	player.Drag(PlaceOf(seedling), PlaceOf({20, 20}));
	player.Click(PlaceOf(flower));
	EXPECT_EQ(ElementAt(seedling), 601);
	EXPECT_TRUE(heard.empty());
	BoardTouch::GetInstance().SetTapwellClickAction(true);
	player.Click(PlaceOf(flower));
	EXPECT_THAT(heard, ElementsAre("tapped 24_22"));
	BoardTouch::GetInstance().SetTapwellAction(true);
	BoardTouch::GetInstance().SetTapwellStartAction(false);
	player.Pass(1);
	player.Click(PlaceOf(flower));
	EXPECT_THAT(heard, ElementsAre("tapped 24_22", "tapped 24_22")) << "and it is not selected";
}

TEST_F(BoardTouchTest, TheBinTakesWhatNobodyWants)
{
	const Vec2 bin = player.PlaceOf("UILoginRoot/Panel/Container/BottomRight/Trash");
	Carry(seedling, bin);
	player.Pass(0.2f);
	player.SavePicture(testing::TempDir() + "/trash.png");
	player.Release();
	player.Pass(0.2f);
	EXPECT_EQ(ElementAt(seedling), 0);
	EXPECT_FALSE(BlockAt(seedling));
	EXPECT_TRUE(player.Sees("TrashCan/Bin"));
	player.Pass(1.5f);
	EXPECT_FALSE(player.Sees("TrashCan/Bin")) << "it has swallowed, and goes";
	Carry(shop, bin);
	player.Release();
	player.Pass(1);
	EXPECT_EQ(board().Count(), 2) << "the first shop is never thrown away";
}

TEST_F(BoardTouchTest, WhatIsPutDownBesideTheBinStays)
{
	Carry(seedling, player.PlaceOf("UILoginRoot/Panel/Container/BottomRight/Trash") + Vec2(-43, 35));
	player.Pass(0.2f);
	player.Release();
	player.Pass(1);
	EXPECT_EQ(board().Count(), 3);
}

TEST_F(BoardTouchTest, WhatCombinesUnderTheBinIsNotThrownAway)
{
	const Vec2 bin = player.PlaceOf("UILoginRoot/Panel/Container/BottomRight/Trash");
	const Cell under = boardView::CellAt(board().GetLand(), camera().ScreenToRay(bin).OnGround().value());
	for (Cell cell : {under, under + Cell{1, 0}})
		ASSERT_TRUE(TileMapEditorManager::instance->Elements()->CreateBlockAt(cell, 601));
	Carry(seedling, bin);
	player.Pass(0.2f);
	player.Release();
	player.Pass(1);
	EXPECT_EQ(board().Count(), 3) << "three have become one";
}

TEST_F(BoardTouchTest, WhatIsFedUnderTheBinIsNotThrownAway)
{
	constexpr int Turtle = 1280, Shrimp = 7935, FedTurtle = 1281;
	const Vec2 bin = player.PlaceOf("UILoginRoot/Panel/Container/BottomRight/Trash");
	const Cell under = boardView::CellAt(board().GetLand(), camera().ScreenToRay(bin).OnGround().value());
	const Ref<TileMapEdit> blocks = TileMapEditorManager::instance->Elements();
	ASSERT_TRUE(blocks->CreateBlockAt(under, Turtle) && blocks->CreateBlockAt({22, 22}, Shrimp));
	Carry({22, 22}, bin);
	player.Pass(0.2f);
	player.Release();
	player.Pass(1);
	EXPECT_EQ(ElementAt(under), FedTurtle);
}

TEST_F(BoardTouchTest, TheBinTakesNothingThatThePlayerHasNotLetGo)
{
	const std::pair<const char *, std::function<void()>> interruptions[] = {
		{"another window comes to the front", [] { Input::LoseFocus(); }},
		{"a second finger", [] { Input::Touch(TouchPhase::Began, {300, 300}, 1); }},
		{"touches are switched off", [] { BoardTouch::GetInstance().SetTapwellAction(false); }},
		{"something else has taken its place",
			[this] {
				const Ref<TileMapEdit> blocks = TileMapEditorManager::instance->Elements();
				blocks->RemoveBlockAt(flower);
				blocks->CreateBlockAt(flower, 603);
			}},
		{"the map has come again", [this] { AnswerWith({{flower, 603}}); }},
	};
	for (const auto &[what, interrupt] : interruptions) {
		SCOPED_TRACE(what);
		Carry(flower, player.PlaceOf("UILoginRoot/Panel/Container/BottomRight/Trash"));
		player.Pass(0.2f);
		ASSERT_TRUE(player.Sees("TrashCan/Bin"));
		interrupt();
		player.Pass(1);
		EXPECT_EQ(ElementAt(flower), 603);
		EXPECT_LT(glm::distance(PlaceOf(flower), Vec2(camera().WorldToScreen(BlockAt(flower)->Position()))), 1);
		EXPECT_FALSE(player.Sees("TrashCan/Bin"));
		Input::LoseFocus();
		BoardTouch::GetInstance().SetTapwellAction(true);
	}
}

TEST_F(BoardTouchTest, WhatIsPreciousGoesOnlyWhenThePlayerSaysSo)
{
	ElementFactory::GetInstance().ElementItem(603)->mBlockCostTip = 1;
	const Vec2 bin = player.PlaceOf("UILoginRoot/Panel/Container/BottomRight/Trash");
	const PieceId piece = board().At(flower);
	Carry(flower, bin);
	player.Release();
	player.Pass(0.2f);
	player.SavePicture(testing::TempDir() + "/thrown_away.png");
	EXPECT_EQ(board().At(flower), piece) << "with all that it has given and counted";
	EXPECT_FALSE(board().CanPickUp(piece));
	player.Click("MessageBox/Root/Frame/Right");
	player.Click("MessageBox/Root/Frame/Right"); // a second click, while the box closes
	player.Pass(1);
	EXPECT_EQ(board().Count(), 3);
	ASSERT_TRUE(board().CanPickUp(piece));

	Carry(flower, bin);
	player.Release();
	player.Pass(0.2f);
	player.Click("MessageBox/Root/Frame/Left");
	player.Pass(0.5f);
	EXPECT_EQ(ElementAt(flower), 0);
}
