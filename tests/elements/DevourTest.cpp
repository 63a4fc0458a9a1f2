#include "config/LocManager.h"
#include "elements/DevourMeal.h"
#include "elements/LandscapeProgress.h"
#include "engine/WorldText.h"
#include "garden/ElementFactory.h"
#include "garden/FoundElements.h"
#include "garden/PlayerMap.h"
#include "records/gs_board.h"
#include "support/LiveBoard.h"

namespace {
enum : int { FlowerBed = 1240, BedInBloom, Butterfly, Carrot = 1250, ManyCarrots, BasketOfCarrots };
enum : int { Hutch = 400000, LargeHutch = 500000, RestingHutch = 600000, Ship = 111600000, Park = 800000 };
constexpr int MostPoints = 99999;
}

// Blocks that eat others, with the real elements.
class Devour : public LiveBoard {
protected:
	void Feed(Cell food, Cell eater)
	{
		player.Drag(PlaceOf(food), PlaceOf(eater));
		player.Pass(0.8f);
	}
};

TEST_F(Devour, WhatAMealMakesOfTheEater)
{
	const struct {
		int eater, food, element, points, gained;
	} meals[] = {
		{Hutch + 5, Carrot, Hutch, 8, 3},
		{Hutch + 25, ManyCarrots, LargeHutch, 5, 10}, // what is beyond the level counts for the next one
		{LargeHutch + 115, ManyCarrots, LargeHutch, 120, 5}, {LargeHutch + 120, Carrot, 0, 0, 0}, // the hutch is full
		{FlowerBed, Butterfly, BedInBloom, 0, 0}, {BedInBloom, Butterfly, 0, 0, 0},
		{Ship + MostPoints - 2, 1260, Ship, MostPoints, 2},
		{Ship + MostPoints, 1260, Ship, MostPoints, 0}, // the food is worth conches now
		{Park + MostPoints, 601, 0, 0, 0},
		{Park + 7, Butterfly, Hutch, 7, 0}, // food without points changes the eater, even if it could still grow
	};
	const_cast<QVGame::ElementItem &>(ElementFactory::GetInstance().KindItem(Park)).mDevourList =
		std::to_string(Butterfly) + "|" + std::to_string(Hutch);
	for (const auto &meal : meals) {
		const DevourMeal got = DevourMeal::Of(meal.eater, meal.food);
		const std::string what = std::to_string(meal.eater) + " eats " + std::to_string(meal.food);
		EXPECT_EQ(got.element, meal.element) << what;
		EXPECT_EQ(got.gained, meal.gained) << what;
		EXPECT_EQ(got.element ? got.points : 0, meal.points) << what;
	}
}

TEST_F(Devour, FoodLetGoOverAHutchLetsItGrow)
{
	Begin({{{20, 20}, Hutch + 26}, {{22, 22}, Carrot}, {{23, 22}, ManyCarrots}, {{24, 22}, 601}});
	player.SavePicture(testing::TempDir() + "/hutch.png");
	Feed({22, 22}, {20, 20});
	EXPECT_EQ(At({20, 20}), Hutch + 29);
	EXPECT_EQ(At({22, 22}), 0);
	const WorldText &level = *BlockAt({20, 20})->GetBelow<LandscapeProgress>()->GetObject().GetBelow<WorldText>();
	EXPECT_EQ(level.text, "Level 1");
	LocManager::SetLanguage(enLocalization::KEY_CN);
	EXPECT_EQ(level.text, "1级");
	LocManager::SetLanguage(enLocalization::KEY_EN);
	Feed({24, 22}, {20, 20});
	EXPECT_EQ(At({24, 22}), 601) << "rabbits eat no seedlings";
	Feed({23, 22}, {20, 20});
	EXPECT_EQ(At({20, 20}), LargeHutch + 9);
	EXPECT_TRUE(player.Sees("FenroHabitatUpgrade"));
	player.SavePicture(testing::TempDir() + "/large_hutch.png");
	EXPECT_EQ(board().Count(), 2);
}

TEST_F(Devour, ATappedBedCallsTheNearestButterfly)
{
	Begin({{{20, 20}, FlowerBed}, {{26, 20}, Butterfly}, {{22, 21}, Butterfly}, {{17, 22}, Carrot}});
	player.SavePicture(testing::TempDir() + "/bed.png");
	Tap({20, 20});
	player.Pass(0.5f);
	EXPECT_EQ(At({20, 20}), BedInBloom);
	EXPECT_EQ(At({26, 20}), Butterfly);
	EXPECT_EQ(At({22, 21}), 0);
}

// A tap on the hutch must not cost the player a carrot that he keeps for something else.
TEST_F(Devour, AHutchIsFedByItsBubbleAndATapOnItOnlyOpensItsPanel)
{
	Begin({{{20, 20}, Hutch}, {{22, 22}, Carrot}});
	player.Pass(2.5f);
	Tap({20, 20});
	player.Pass(1);
	ASSERT_TRUE(player.Sees("TileMapEdit/20_20/BlockProsess/Root/TipUI"));
	const Ref<WorldText> title = BlockAt({20, 20})->Find("BlockProsess/Root/TipUI/titleText")->Get<WorldText>();
	EXPECT_EQ(title->text, "Rabbit hutch");
	LocManager::SetLanguage(enLocalization::KEY_CN);
	EXPECT_EQ(title->text, "兔舍") << "it stands there in the language that the player chooses meanwhile";
	EXPECT_EQ(At({22, 22}), Carrot);
	player.Click("TileMapEdit/20_20/billboard_2/bg_resource_on");
	player.Pass(1);
	EXPECT_EQ(At({20, 20}), Hutch + 3);
	EXPECT_EQ(At({22, 22}), 0);
}

// The connection breaks while the food is in the air: the server's map has it where it was.
TEST_F(Devour, NothingIsLostOnTheWay)
{
	Begin({{{20, 20}, Hutch}, {{22, 22}, Carrot}});
	player.Drag(PlaceOf({22, 22}), PlaceOf({20, 20}));
	EXPECT_EQ(At({22, 22}), Carrot);
	EXPECT_EQ(At({20, 20}), Hutch);
	AnswerWith({});
	player.Pass(1);
	EXPECT_EQ(At({22, 22}), Carrot);
	EXPECT_EQ(At({20, 20}), Hutch);
}

TEST_F(Devour, ALandscapeThatCannotGrowAnyMorePaysForItsFood)
{
	Begin({{{20, 20}, Ship + MostPoints}, {{22, 22}, 1260}, {{23, 22}, 1260}});
	Feed({22, 22}, {20, 20});
	Feed({23, 22}, {20, 20});
	EXPECT_EQ(At({20, 20}), Ship + MostPoints);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Conch), 12);
	EXPECT_EQ(board().Count(), 1);
}

TEST_F(Devour, AnOldShipIsMendedAndOpensTheWayToTheIsland)
{
	constexpr int OldShip = 1140;
	Begin({{{20, 20}, OldShip}, {{20, 19}, 1260}}); // the ship's button lies over a rope, which would explain itself
	EXPECT_TRUE(FoundElements::IsElementLocked(Ship));
	Tap({20, 20});
	player.Click("TileMapEdit/20_20/BlockProsess/Root/TipUI/Btn");
	player.Pass(1);
	player.Click("FenroFirstLandscapeHelp/Root/Frame/Close"); // a window tells what the ship needs
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("FenroLandscape"));
	player.Pass(62);
	EXPECT_EQ(At({20, 20}), Ship);
	EXPECT_FALSE(FoundElements::IsElementLocked(Ship));
}

// The presents of a new level are on the map while the banner of the level still shows.
TEST_F(Devour, ANewLevelOfAShipBringsPresents)
{
	Begin({{{20, 20}, Ship + 38}, {{22, 22}, 1260}});
	Feed({22, 22}, {20, 20});
	EXPECT_EQ(At({20, 20}), Ship + 43);
	const auto &bubbles = TileMapEditorManager::instance->GetMap()->bubbles;
	ASSERT_EQ(bubbles.size(), 1u);
	EXPECT_EQ(bubbles[0]->iBlockIDs, (std::vector{682, 671}));
	player.SavePicture(testing::TempDir() + "/new_level.png");
	player.Click("FenroLandscapeUpgrade/Root/Frame/OK");
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees("FenroLandscapeUpgrade")) << "it wants to be seen";
	player.Pass(2.5f);
	player.Click("FenroLandscapeUpgrade/Root/Frame/OK");
	player.Pass(1);
	EXPECT_FALSE(player.Sees("FenroLandscapeUpgrade"));
	player.SavePicture(testing::TempDir() + "/presents.png");
}

// The button lies over the bubble in which the ship asks for rings.
TEST_F(Devour, ManyTapsOnAHarvestGiveNoFood)
{
	constexpr int Ring = 1260;
	Begin({{{20, 20}, Ship + 7}, {{22, 22}, Ring}, {{23, 22}, Ring}});
	BoardCounters::GetInstance().Set(eP_Energy, 100);
	player.Pass(2.5f);
	Tap({20, 20});
	player.Pass(1);
	const Vec2 harvest = player.PlaceOf("TileMapEdit/20_20/BlockProsess/Root/TipUI/Btn");
	for (int i = 0; i < 5; i++) {
		player.Click(harvest);
		player.Pass(0.12f);
	}
	player.Pass(1);
	player.SavePicture(testing::TempDir() + "/hasty_harvested.png");
	EXPECT_FALSE(player.Sees("TileMapEdit/20_20/BlockProsess/Root/TipUI"));
	EXPECT_EQ(At({22, 22}), Ring);
	EXPECT_EQ(At({23, 22}), Ring);
}

TEST_F(Devour, AHarvestPaysAndTheHutchRests)
{
	Begin({{{20, 20}, Hutch + 7}});
	Tap({20, 20});
	player.SavePicture(testing::TempDir() + "/harvest.png");
	player.Click("TileMapEdit/20_20/BlockProsess/Root/TipUI/Btn");
	player.Pass(1);
	EXPECT_EQ(At({20, 20}), RestingHutch + 7);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Gold), 25);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Energy), 4);
	Tap({20, 20});
	EXPECT_EQ(player.Read("FenroHabitat/Root/Frame/Progress/Text"), "7/30");
	player.SavePicture(testing::TempDir() + "/resting.png");
	player.Click("FenroHabitat/Root/Frame/Close");
	player.Pass(620);
	EXPECT_EQ(At({20, 20}), Hutch + 7);
}
