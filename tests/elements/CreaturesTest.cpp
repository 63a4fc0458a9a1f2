#include "board/BoardTouch.h"
#include "board/TileMapEdit.h"
#include "core/GlobalEventManager.h"
#include "elements/ActivityExpBubble.h"
#include "elements/BubbleOffer.h"
#include "elements/CostDiamondBubble.h"
#include "elements/ElementBubble.h"
#include "elements/FreeLayer.h"
#include "elements/HealthBubble.h"
#include "elements/LoveHeart.h"
#include "elements/Tuvo.h"
#include "elements/TuvoHouses.h"
#include "elements/TuvoLayer.h"
#include "engine/ui/Button.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/PlayerMap.h"
#include "garden/rules/ElementId.h"
#include "model/ActivityManager.h"
#include "model/OwnPlayer.h"
#include "records/gs_board.h"
#include "support/HomeGame.h"
#include "support/ScriptedServices.h"
#include "windows/HeldTasks.h"
#include "windows/HomeScreen.h"

// What floats over the home board by itself, with the server that keeps it.
class Creatures : public HomeGame {
protected:
	Creatures() { seesWindows = true; }

	void Save(const std::string &name) { player.SavePicture(testing::TempDir() + "/" + name + ".png"); }
	static Vec2 PlaceOnScreen(const ActorAI &creature)
	{
		return Vec2(TileMapEditorManager::instance->EditCamera()->WorldToScreen(creature.GetObject().Position()));
	}
	// Taps a creature in its middle, or this many cells above it.
	void Tap(const ActorAI &creature, float above = 0)
	{
		const Vec3 place = creature.GetObject().ToWorld({0, 0, above});
		player.Click(Vec2(TileMapEditorManager::instance->EditCamera()->WorldToScreen(place)));
		player.Pass(1);
	}
	// Closes the windows that tell of discoveries.
	void CloseNews()
	{
		for (int i = 0; i < 8; i++) {
			player.Pass(0.5f);
			UIRootCacheManager::DoClear();
		}
		player.Pass(0.5f);
	}
	static int Get(ePropId counter) { return BoardCounters::GetInstance().Get(counter); }
	static const auto &Bubbles() { return TileMapEditorManager::instance->GetMap()->bubbles; }
	int Health()
	{
		int sum = 0;
		for (Cell cell; cell.y < 45; cell.y++)
			for (cell.x = 0; cell.x < 45; cell.x++)
				sum += board().GetLand().At(cell).health;
		return sum;
	}
	// Makes the land that is healed next need so many points more.
	Cell NeedHealing(int points)
	{
		Land &land = board().GetLand();
		const Cell sick = land.NextSick().value();
		Land::Patch patch = land.At(sick);
		patch.requiredHealth = patch.health + points;
		land.Set(sick, patch);
		return sick;
	}
	int CountOf(int element) { return int(Near({}, element).size()); }

	const Cell free{20, 21};
};

TEST_F(Creatures, HealingFliesAndWholeQuartersOfItFlyOn)
{
	const Land &land = board().GetLand();
	const Cell sick = NeedHealing(3);
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, Vec2(0, -0.1f));
	player.Pass(1);
	HealthBubble::Create(boardView::Middle(), 8);
	player.Pass(1);
	Save("healing");
	EXPECT_FALSE(land.IsHealed(sick));
	player.Pass(1.5f);
	EXPECT_TRUE(land.IsHealed(sick));
	EXPECT_TRUE(HeldTasks::Any(HeldTasks::Windows)) << "no window covers it";
	const int before = Health();
	player.Pass(9);
	EXPECT_EQ(Health(), before + 4) << "two quarters of the eight points; one point is lost";

	NeedHealing(1);
	HealthBubble::Create(boardView::Middle(), 3);
	player.Pass(9);
	EXPECT_EQ(Health(), before + 5) << "three points have no quarters";
}

TEST_F(Creatures, HealingArrivesOnceWhateverComesInBetween)
{
	constexpr int Points = 8;
	const std::function<void()> ways[] = {[] { TileMapEditorManager::LoadSceneSync(eMM_MainGame); },
		[this] {
			Quit();
			player.Pass(0.1f);
			World::End();
			Start();
		},
		[this] {
			Kill();
			Start();
		},
		[this] {
			const std::weak_ptr<PlayerMap> last = OpenMap::Get();
			server->BreakLine(0, Line::AnswerLost);
			ASSERT_TRUE(player.PassUntil([&] { return OpenMap::Get() != last.lock(); }));
		}};
	for (const auto &leave : ways) {
		const int before = Health();
		HealthBubble::Send(boardView::Middle(), Points);
		player.Pass(0.5f);
		leave();
		player.Pass(0.1f);
		ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
		EXPECT_EQ(Health(), before + Points);
		player.Pass(3);
		EXPECT_EQ(Health(), before + Points) << "also when its flight is over";
	}
}

TEST_F(Creatures, EachResultOfACombineHealsAsMuchAsTheTableSays)
{
	const Cell one{31, 19}, beside{32, 19}, apart{34, 21};
	struct {
		int element, count, healing;
	} const cases[] = {{602, 3, 2}, {603, 3, 4}, {604, 5, 12}, {606, 3, 10}, {607, 3, 16}};
	NeedHealing(100); // so that none is left over
	for (const auto &[element, count, healing] : cases) {
		LayOut({{one, element}, {beside, element}, {apart, element}});
		for (int i = 3; i < count; i++)
			TileMapEditorManager::instance->Elements()->CreateBlockAt(beside + Cell{i - 2, 0}, element);
		const int before = Health();
		player.Drag(PlaceOf(apart), PlaceOf(one));
		player.Pass(4);
		EXPECT_EQ(Health() - before, healing) << count << " of " << element;
		CloseNews();
		for (const Ref<CostDiamondBubble> &bonus :
			FreeLayer::GetInstance().GetObject().GetAllBelow<CostDiamondBubble>())
			Destroy(bonus->GetObject()); // a combine may bring a bonus, which would float over the next elements
	}
}

TEST_F(Creatures, PartsOfABuildingThatStandsAreCombinedAsAnythingElse)
{
	constexpr int Bakery = 246, Part = 231, Chest = 684;
	LayOut({{{31, 22}, Bakery}, {{34, 22}, Part}, {{35, 22}, Part}, {{36, 24}, Part}});
	const int before = Get(eP_FenrodCount);
	player.Drag(PlaceOf({36, 24}), PlaceOf({34, 22}));
	player.Pass(1);
	EXPECT_EQ(At({34, 22}), Chest);
	EXPECT_EQ(Get(eP_FenrodCount), before + 1);
}

TEST_F(Creatures, ABonusIsBoughtForHalfTheFirstTimeAndKeptAcrossARestart)
{
	const Vec3 place = boardView::Middle();
	CostDiamondBubble::Create(606, place);
	player.Pass(0.5f);
	Save("carrier");
	Kill();
	Start();
	player.Pass(0.5f);
	auto bubble = [] { return FindAny<CostDiamondBubble>(); };
	ASSERT_TRUE(bubble()) << "it was saved before it could be seen";
	const int before = Get(eP_Diamond), trees = CountOf(606);
	Tap(*bubble());
	Save("offer");
	player.Click("FenroElementBuy/Root/Frame/Close");
	CloseNews(); // a player who says no is offered diamonds
	ASSERT_TRUE(bubble());
	Save("floats_on");
	Tap(*bubble());
	player.Click("FenroElementBuy/Root/Frame/Pay");
	player.Pass(1);
	EXPECT_FALSE(bubble());
	EXPECT_EQ(CountOf(606), trees + 1);
	EXPECT_EQ(Get(eP_Diamond), before - 2);
	CostDiamondBubble::Create(606, place);
	CloseNews();
	Tap(*bubble(), 1.1f);
	EXPECT_EQ(player.Read("FenroElementBuy/Root/Frame/Pay/Label"), "5");
}

TEST_F(Creatures, ABonusThatFindsNoRoomFloatsOn)
{
	constexpr int Tree = 606, Flower = 603;
	while (const std::optional<Cell> room = board().NearestFreeSpot(free, 1, 1))
		TileMapEditorManager::instance->Elements()->CreateBlockAt(*room, Flower);
	CostDiamondBubble::Create(Tree, boardView::Middle());
	CloseNews();
	const int before = Get(eP_Diamond);
	Tap(*FindAny<CostDiamondBubble>());
	player.Click("FenroElementBuy/Root/Frame/Pay");
	player.Pass(1);
	EXPECT_LT(Get(eP_Diamond), before);
	const Ref<ElementBubble> bubble = FindAny<ElementBubble>();
	ASSERT_TRUE(bubble);
	EXPECT_EQ(bubble->GetRecord()->iBlockIDs, std::vector{Tree});
}

TEST_F(Creatures, DropsComeFromLevelSixOnAndGiveWhatTheyHold)
{
	OwnProfile()->mPlayerLevel = 6;
	auto drops = [] {
		std::vector<Ref<ActorAI>> found;
		for (const Ref<ActorAI> &creature : FreeLayer::GetInstance().GetObject().GetAllBelow<ActorAI>())
			if (creature->m_AIType == eAI_Drop)
				found.push_back(creature);
		return found;
	};
	ASSERT_TRUE(player.PassUntil([&] { return drops().size() > 2; }, 250));
	const Ref<ActorAI> drop = drops()[0];
	EXPECT_EQ(drop->m_BlockId, elementId::WaterDrop);
	drop->SetPlace(boardView::Middle());
	player.Pass(0.1f);
	Save("drop");
	const int before = board().Count();
	Tap(*drop);
	EXPECT_GT(board().Count(), before);
	EXPECT_FALSE(drop);

	const Ref<ActorAI> energy =
		FreeLayer::GetInstance().Create<ActorAI>(eAI_Drop, boardView::Middle(), elementId::EnergyDrop);
	player.Pass(0.1f);
	Save("energy");
	const int had = Get(eP_Energy);
	Tap(*energy);
	EXPECT_NEAR(Get(eP_Energy) - had, 3.5, 0.5) << "one may have recovered meanwhile";
}

struct WithFilms {
	ScriptedAds &ads = Script<ScriptedAds, Ads>();
	~WithFilms() { SetService<Ads>(nullptr); }
};
class Balloon : protected WithFilms, public Creatures {};

TEST_F(Balloon, GivesOneOfItsElementsForAFilm)
{
	for (int element : {605, 683, 672, 625, 645, 692})
		reached::Find(element);
	CloseNews();
	const Ref<ActorAI> balloon =
		FreeLayer::GetInstance().Create<ActorAI>(eAI_Drop, boardView::Middle(), elementId::AdWaterDrop);
	player.Pass(0.2f);
	Save("balloon");
	Tap(*balloon, 1.35f);
	Save("film");
	player.Click("FenroAdvertising/Root/Frame/Second/Take");
	player.Pass(0.2f);
	ads.Watch(false);
	player.Pass(1);
	ASSERT_TRUE(player.Sees("FenroAdvertising")) << "it was not watched to the end";
	const std::size_t before = Bubbles().size();
	player.Click("FenroAdvertising/Root/Frame/Second/Take");
	player.Pass(0.2f);
	ads.Watch();
	player.Pass(1);
	EXPECT_FALSE(balloon);
	ASSERT_EQ(Bubbles().size(), before + 1);
	const int won = Bubbles().back()->iBlockIDs.at(0);
	EXPECT_TRUE(won == 683 || won == 645) << won;
	EXPECT_FALSE(player.Sees("FenroAdvertising"));
}

TEST_F(Balloon, ItsPresentDoesNotLieBelowAButton)
{
	reached::Find(683);
	CloseNews();
	const Vec3 place = boardView::Eye()->ViewportToRay({0.95f, 0.1f}).OnGround().value();
	const Ref<ActorAI> balloon = FreeLayer::GetInstance().Create<ActorAI>(eAI_Drop, place, elementId::AdWaterDrop);
	player.Pass(0.1f);
	ASSERT_TRUE(homeScreen::IsCovered(PlaceOnScreen(*balloon)));
	GlobalEventManager::GetInstance().SetEvent(EVENT_WATCH_ADS_FINISH, EventArgs_Bubble_Menu_Finish{balloon, true, 0});
	player.Pass(1);
	const Ref<Bubble> present = FreeLayer::GetInstance().FindBubble(Bubbles().back()->iUID);
	EXPECT_FALSE(homeScreen::IsCovered(PlaceOnScreen(*present)));
	Save("balloon_present");
}

// The game hears of the end of an activity before it gets the map on which the activity's bubbles float.
TEST_F(Creatures, TheExperienceOfAnActivityIsTappedOrSettledAtItsEnd)
{
	const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(Near(free, 601).at(0));
	auto add = [&](eAIType kind, int element) { ActivityExpBubble::Create(kind, element, *block); };
	const int before = Get(eP_BuildActivityExp);
	add(eAI_BuildActivityExp, 2961);
	player.Pass(0.5f);
	Save("experience");
	Tap(*FindAny<ActivityExpBubble>());
	EXPECT_EQ(Get(eP_BuildActivityExp), before + 10);
	EXPECT_FALSE(FindAny<ActivityExpBubble>());

	const int chests = Get(eP_ChestActivityExp);
	add(eAI_BuildActivityExp, 2961);
	add(eAI_ChestActivityExp, 2962);
	GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_REMOVE, int(eAT_Map));
	player.Pass(0.2f);
	EXPECT_EQ(Bubbles().size(), 2u) << "a festival has none";
	GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_AUTO_GAIN, int(eAT_Build));
	GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_REMOVE, int(eAT_Chest));
	player.Pass(0.2f);
	EXPECT_EQ(Get(eP_BuildActivityExp), before + 20);
	EXPECT_EQ(Get(eP_ChestActivityExp), chests);
	EXPECT_FALSE(FindAny<ActivityExpBubble>());
}

TEST_F(Creatures, ABubbleThatHasJustBurstTakesNothingIn)
{
	FreeLayer &layer = FreeLayer::GetInstance();
	const Vec3 place = boardView::PlaceOf(board().GetLand(), free);
	const std::function<void(Ref<ActorAI>)> ways[] = {[&](const Ref<ActorAI> &) { layer.Keep(602, place); },
		[](Ref<ActorAI> burst) { FreeLayer::UI2MapElementBubble(burst, 602, 1); }};
	for (const auto &add : ways) {
		const Ref<ActorAI> bubble = layer.CreateElementBubble(601, 1, place);
		bubble->GetObject().Get<ElementBubble>()->ReleaseBubble();
		add(bubble);
		player.Pass(0.1f);
		ASSERT_EQ(Bubbles().size(), 1u);
		EXPECT_EQ(Bubbles()[0]->iBlockIDs, std::vector{602});
		TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Bubble).lstBubble.clear();
	}
}

TEST_F(Creatures, WhatIsSelectedOrWasTouchedLastCanBeSold)
{
	const Cell cell = Near(free, 601).at(0);
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(cell));
	player.Press(PlaceOf(cell));
	player.Pass(0.1f);
	player.Release();
	BoardTouch::GetInstance().RemoveCurrentSelectedBlock();
	EXPECT_FALSE(board().At(cell));
	const Ref<ActorAI> bubble = FreeLayer::GetInstance().CreateElementBubble(606, 1, boardView::Middle());
	player.Press(PlaceOnScreen(*bubble));
	player.Pass(0.1f);
	BoardTouch::GetInstance().RemoveCurrentSelectedBlock();
	player.Pass(0.1f);
	EXPECT_FALSE(bubble);
	EXPECT_TRUE(Bubbles().empty());
}

TEST_F(Creatures, WhatCoversTheRestIsTappedAlone)
{
	const Cell cell{34, 22};
	LayOut({{cell, 647}}); // ripe, with a button over it
	player.Pass(1);
	const Ref<Object> button =
		TileMapEditorManager::instance->Elements()->GetBlock(cell)->GetBelow<Button>()->GetObject();
	const auto addDrop = [&](float above) {
		const Vec3 place = button->Position() + Vec3(0, 0, above);
		return FreeLayer::GetInstance().Create<ActorAI>(eAI_Drop, place, elementId::EnergyDrop);
	};
	const Ref<ActorAI> behind = addDrop(0.4f), drop = addDrop(0);
	player.Pass(0.1f);
	Save("over_a_button");
	Tap(*drop, 0.25f);
	EXPECT_FALSE(drop);
	EXPECT_TRUE(behind);
	EXPECT_EQ(At(cell), 647);
}

// Three workers asleep in a house. The game gives no worker a house yet, so this test does.
class Night : public Creatures {
protected:
	Ref<Object> house;
	std::vector<Ref<Tuvo>> sleepers;
	TuvoHouses &houses = TuvoHouses::GetInstance();

	Night()
	{
		QVGame::ElementItem &row = const_cast<QVGame::ElementItem &>(ElementFactory::GetInstance().KindItem(643));
		row.mSleepTime = 100;
		house = TileMapEditorManager::instance->Elements()->CreateBlockAt(*board().NearestFreeSpot(free, 1, 1), 643);
		for (int strength : {1, 3, 3}) {
			const Ref<Tuvo> tuvo = TuvoLayer::GetInstance().CreateElementTuvo(701, Vec3(0));
			tuvo->SetPlace(house->LocalPosition());
			tuvo->m_maxEnergy = strength;
			tuvo->m_SleepingTarget = house;
			EXPECT_TRUE(tuvo->StartSleep());
			sleepers.push_back(tuvo);
		}
		player.Pass(1.5f);
	}
};

TEST_F(Night, GoesByOneAfterTheOtherAndGetsShorter)
{
	EXPECT_FALSE(sleepers[0]->GetObject().IsActive());
	EXPECT_EQ(houses.GetTotalSleepTime(*house), 300);
	LoveHeart::Create(boardView::Middle(), 60500);
	player.Pass(2.5f);
	Save("heart");
	EXPECT_TRUE(TileMapEditorManager::instance->GetObject().FindInTree("effect_shijiansuojian")) << "it is seen there";
	EXPECT_EQ(houses.GetTotalSleepTime(*house), 240);
	houses.tickSleep(*house, 41000);
	EXPECT_TRUE(sleepers[0]->GetObject().IsActive());
	EXPECT_EQ(sleepers[1]->SleepLeft(), 99) << "the next one is asleep since then";
	houses.FinishOneSleep(*house);
	EXPECT_FALSE(sleepers[1]->IsSleeping());
	EXPECT_TRUE(sleepers[2]->IsSleeping());
}

TEST_F(Night, BeginsWithTheWayHome)
{
	const Ref<Tuvo> late = TuvoLayer::GetInstance().CreateElementTuvo(701, Vec3(0));
	late->PauseAI();
	late->SetPlace(house->LocalPosition() + Vec3(1, 0, 0));
	late->m_SleepingTarget = house;
	EXPECT_TRUE(player.PassUntil([&] { return late->MoveToSleepTarget() == BehaviourStatus::Success; }));
	EXPECT_TRUE(late->StartSleep());
	EXPECT_EQ(houses.GetTotalSleepTime(*house), 400);
}

TEST_F(Night, EndsForAllWhenTheHouseGoes)
{
	houses.FinishOneSleep(*house);
	EXPECT_FALSE(sleepers[1]->IsSleeping()) << "of the strongest ones the first";
	EXPECT_TRUE(sleepers[0]->IsSleeping());
	TileMapEditorManager::instance->Elements()->RemoveBlockImmediate(*house);
	player.Pass(0.1f);
	EXPECT_TRUE(sleepers[0]->GetObject().IsActive());
	EXPECT_TRUE(sleepers[2]->GetObject().IsActive());
	EXPECT_FALSE(houses.CurrentAdSleepRoom());
}

// A film wakes the strongest, diamonds wake all.
class Waking : protected WithFilms, public Night {
protected:
	void Press(std::string_view button)
	{
		LookAt(house);
		player.Click("TileMapEdit/" + house->Name() + "/SleepProsess/" + std::string(button));
		player.Pass(1);
	}
};

TEST_F(Waking, CostsAFilmOrDiamonds)
{
	Press("Extra");
	Save("wake_film");
	player.Click("TuvoShowMessageBox/Root/Frame/Right");
	player.Pass(0.5f);
	ads.Watch();
	player.Pass(0.5f);
	EXPECT_FALSE(sleepers[1]->IsSleeping());
	EXPECT_TRUE(sleepers[2]->IsSleeping());

	const int before = Get(eP_Diamond);
	Press("Diamond");
	Save("wake");
	player.Click("MessageBox/Root/Frame/Middle");
	player.Pass(1);
	EXPECT_FALSE(sleepers[0]->IsSleeping());
	EXPECT_FALSE(sleepers[2]->IsSleeping());
	EXPECT_LT(Get(eP_Diamond), before);
}

TEST_F(Waking, SaysWhereMoreDiamondsAre)
{
	BoardCounters::GetInstance().SetFromServer(eP_Diamond, 0);
	Press("Diamond");
	player.Click("MessageBox/Root/Frame/Middle");
	player.Pass(1);
	Save("wake_poor");
	EXPECT_TRUE(player.Sees("CoinInfoPanel"));
	EXPECT_TRUE(sleepers[0]->IsSleeping());
}
