#include "board/BlockPanel.h"
#include "board/BlockProgress.h"
#include "board/BoardHints.h"
#include "board/BoardView.h"
#include "board/TileMapEditorManager.h"
#include "elements/DevourBlock.h"
#include "engine/Camera.h"
#include "engine/World.h"
#include "engine/ui/Picture.h"
#include "screens/economy/CoinInfoPanel.h"
#include "screens/home/FenroStaytunedScript.h"
#include "support/LiveBoard.h"
#include "tilemap/BlockSet.h"
#include "tilemap/CameraHandler.h"
#include "tutorial/IdleHelp.h"
#include "tutorial/ShownMove.h"
#include "windows/Pause.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <gtest/gtest.h>

// Help for somebody who does not know how to go on.
class ShownHelp : public LiveBoard {
protected:
	bool IsNodding(Cell cell) { return BlockAt(cell)->Get<BlockSet>()->currentObject->LocalScale() != Vec3(1); }
	bool IsPointing() { return player.Sees("GuidePanel/Root/Finger") || player.Sees("GuidePanel/Root/Finger13"); }
};

TEST_F(ShownHelp, ThreeThatCouldComeTogetherNodToWhoeverWaits)
{
	Begin({{{21, 21}, 601}, {{22, 21}, 601}, {{24, 22}, 601}, {{20, 23}, 602}});
	NewObject("Help").Add<IdleHelp>();
	player.Pass(8);
	player.Click(PlaceOf({20, 23}));
	player.Pass(8);
	EXPECT_FALSE(IsNodding({21, 21})) << "he has just done something";
	EXPECT_TRUE(player.PassUntil([&] { return IsNodding({21, 21}); }, 6));
	EXPECT_TRUE(IsNodding({22, 21}));
	EXPECT_TRUE(IsNodding({24, 22}));
	EXPECT_FALSE(IsNodding({20, 23}));
}

// Otherwise a tutorial would begin, and move the view, as soon as the player has closed the window.
TEST_F(ShownHelp, WhoeverReadsAWindowDoesNotRest)
{
	Begin({{{21, 21}, 601}});
	FenroStaytunedScript::Open();
	player.Pass(8);
	ASSERT_TRUE(UIRootCacheManager::GoBack());
	player.Pass(0.5f);
	EXPECT_LT(Pause::Length(), 1);
}

TEST_F(ShownHelp, WhatEatsIsShownWithItsFood)
{
	constexpr int hutch = 400000, carrot = 1250;
	Begin({{{21, 21}, hutch}, {{24, 22}, carrot}});
	ShownMove::ShowTap(*BlockAt({21, 21}));
	player.Pass(1);
	EXPECT_TRUE(player.Sees("GuidePanel/Root/Finger13")) << "it is carried there";
	OfferWindow(enFuncName_Tuvo_NoticeBox, {1});
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees("NoticeBoxPanel"));
	EXPECT_TRUE(IsPointing()) << "a note beside the board takes nothing away";
}

TEST_F(ShownHelp, FoodThatLiesFarAwayIsCalledByTheBubbleThatIsShown)
{
	constexpr int hutch = 400000, carrot = 1250;
	Begin({{{21, 21}, hutch}, {{21, 29}, carrot}});
	player.Pass(2.5f); // the hutch looks for food now and then
	ShownMove::ShowTap(*BlockAt({21, 21}));
	player.Pass(1);
	player.SavePicture(testing::TempDir() + "/food_from_afar.png");
	EXPECT_TRUE(player.Sees("GuidePanel/Root/Finger")) << "on the bubble";
	const Ref<Object> food = BlockAt({21, 21})->Get<DevourBlock>()->FoodInBubble();
	ASSERT_TRUE(food);
	player.Click(Vec2(TileMapEditorManager::instance->EditCamera()->WorldToScreen(food->Position())));
	player.Pass(1);
	EXPECT_EQ(At({21, 29}), 0) << "it has come";
}

TEST_F(ShownHelp, WhatIsOpenDoesNotLieOverWhatIsShown)
{
	constexpr int pool = 1901;
	Begin({{{21, 21}, pool}, {{24, 22}, 601}, {{25, 22}, 601}, {{26, 23}, 601}});
	const auto isOpen = [&] { return BlockAt({21, 21})->GetBelow<BlockProgress>()->Panel().IsShown(); };
	const auto ask = {+[](Object &) { ShownMove::Show(602); }, +[](Object &block) { ShownMove::ShowTap(block); }};
	for (const auto show : ask) {
		Tap({21, 21});
		ASSERT_TRUE(isOpen());
		show(*BlockAt({21, 21}));
		player.Pass(1);
		EXPECT_FALSE(isOpen());
		EXPECT_TRUE(IsPointing());
	}
}

TEST_F(ShownHelp, TheViewMovesOnlyToWhatCannotBeSeen)
{
	Begin({{{21, 21}, 601}, {{22, 22}, 602}, {{21, 29}, 603}});
	const auto showAndMeasure = [&](Cell cell) {
		BoardHints::GetInstance().PointAt(*BlockAt(cell));
		player.Pass(1);
		return PlaceOf({21, 21});
	};
	const Vec2 place = showAndMeasure({21, 21});
	EXPECT_EQ(showAndMeasure({22, 22}), place);
	EXPECT_NE(showAndMeasure({21, 29}), place);
}

// At the edge of the screen the hand comes from another side, until the view has moved.
TEST_F(ShownHelp, AHandStandsBelowWhatItPointsAt)
{
	Begin({{{21, 21}, 601}});
	const Vec2 ground = PlaceOf({23, 23});
	player.Drag(ground, {ground.x, ground.y + 40 - PlaceOf({21, 21}).y});
	player.Pass(1);
	BoardHints::GetInstance().PointAt(*BlockAt({21, 21}));
	ShownMove::ShowTap(*BlockAt({21, 21}));
	const Ref<Object> hand = FindObject("GuidePanel/Root/Finger/SpriteClick");
	EXPECT_NE(hand->LocalAngles().z, 0) << PlaceOf({21, 21}).y;
	player.Pass(1);
	EXPECT_EQ(hand->LocalAngles().z, 0) << PlaceOf({21, 21}).y;
}

TEST_F(ShownHelp, AFingerStaysUntilThePlayerActs)
{
	Begin({{{21, 21}, 601}, {{22, 21}, 601}, {{24, 22}, 601}});
	const auto ask = {+[](Object &) { ShownMove::Show(602); }, +[](Object &block) { ShownMove::ShowTap(block); }};
	for (const auto show : ask) {
		show(*BlockAt({24, 22}));
		player.Pass(5);
		EXPECT_TRUE(IsPointing());
		player.Drag(PlaceOf({26, 25}), PlaceOf({27, 25}));
		EXPECT_TRUE(IsPointing()) << "the view has moved, that is all";
		Tap({24, 22});
		EXPECT_FALSE(IsPointing());
	}
}

// The player aimed at what lay there before the view moved.
TEST_F(ShownHelp, ATapOnWhatTheViewHasJustLeftDoesNotEndTheFinger)
{
	Begin({{{21, 21}, 601}, {{21, 29}, 602}});
	const Vec2 aim = PlaceOf({23, 23});
	BoardHints::GetInstance().PointAt(*BlockAt({21, 29}));
	ShownMove::ShowTap(*BlockAt({21, 29}));
	player.Pass(0.2f);
	player.Click(aim);
	player.Pass(1);
	EXPECT_TRUE(IsPointing());
	player.Click(aim);
	player.Pass(1);
	EXPECT_FALSE(IsPointing());
}

TEST_F(ShownHelp, AnotherWishEndsTheFingerOfTheOneBefore)
{
	constexpr int dropsFloatBy = 205; // help that is a line of text, without a finger
	Begin({{{21, 21}, 601}, {{22, 21}, 601}, {{24, 22}, 601}});
	ShownMove::Show(602);
	player.Pass(1);
	ASSERT_TRUE(IsPointing());
	CoinInfoPanel::ShowTask(dropsFloatBy);
	player.Pass(0.1f);
	EXPECT_FALSE(IsPointing());
}

TEST_F(ShownHelp, WhatTheHandCarriesIsAsLargeAsItLiesThere)
{
	Begin({{{21, 21}, 601}, {{22, 21}, 601}, {{24, 22}, 601}});
	ShownMove::Show(602);
	player.Pass(1);
	const Ref<Picture> carried = FindObject("GuidePanel/Root/Finger13/SpriteClick/Hand/Element")->Get<Picture>();
	const auto cells = [&] { return carried->Size().x / (PlaceOf({22, 21}).x - PlaceOf({21, 21}).x); };
	const float before = cells();
	boardView::View()->ZoomCamera(1, 1, PlaceOf({21, 21}));
	player.Pass(0.1f);
	EXPECT_NEAR(cells(), before, 0.05f);
}
