#include "board/ShopElements.h"
#include "board/TileClouds.h"
#include "board/TileGrey.h"
#include "board/TileHealth.h"
#include "core/ServerClock.h"
#include "elements/LoveHeart.h"
#include "garden/ElementFactory.h"
#include "model/OwnPlayer.h"
#include "model/ShopFactory.h"
#include "model/SpecialActivity.h"
#include "platform/IAPTools.h"
#include "records/gs_message.h"
#include "support/HomeGame.h"

// What the player gets from the elements of the home board, with the server that keeps it.
class Producer : public HomeGame {
protected:
	static constexpr Cell place{34, 22};
	static constexpr int PearTree = 1203, PearTreeToo = 1204, Pear = 1205, CarrotPatch = 1210, Carrot = 1250;

	explicit Producer(int level = 1) : HomeGame(false, false, level) { seesWindows = true; }

	int CountOf(int element) { return int(Near({}, element).size()); }
	static int Get(ePropId counter) { return BoardCounters::GetInstance().Get(counter); }
	void Save(const std::string &name) { player.SavePicture(testing::TempDir() + "/" + name + ".png"); }
	void Put(int element)
	{
		LayOut({{place, element}});
		CloseNews();
	}
	void Tap(Cell cell)
	{
		player.Click(PlaceOf(cell));
		player.Pass(1); // the game waits for a second tap, and a window may open
	}
	// Closes the windows that tell of discoveries.
	void CloseNews()
	{
		for (int i = 0; i < 4; i++) {
			player.Pass(0.5f);
			UIRootCacheManager::DoClear();
		}
	}
	// Lets time pass on the server. The game learns this from the next answer to its heartbeat.
	void Wait(double seconds)
	{
		server.PassTime(seconds);
		player.Pass(4);
	}
	bool HasBubble()
	{
		return bool(TileMapEditorManager::instance->Elements()->GetBlock(place)->FindInTree("bg_resource_on"));
	}
};

TEST_F(Producer, WhatHasRipenedHangsThereUntilItIsTakenAlsoAfterARestart)
{
	Put(PearTree);
	Tap(place);
	ASSERT_EQ(At(place), PearTree) << "not yet";
	EXPECT_FALSE(HasBubble());
	Kill();
	server.PassTime(61);
	for (int restart = 0; restart < 2; restart++) {
		Start();
		CloseNews();
		LookAt(TileMapEditorManager::instance->Elements()->GetBlock(place));
		EXPECT_TRUE(HasBubble()) << restart;
		Save("pears");
		if (restart == 0) {
			player.Pass(1);
			Kill();
		}
	}
	Tap(place);
	EXPECT_GE(CountOf(Pear), 2);
	EXPECT_EQ(At(place), PearTreeToo) << "it begins anew";
	EXPECT_FALSE(HasBubble());
}

TEST_F(Producer, TimeCanPassAtOnceForAllThatRipens)
{
	Put(PearTree);
	TileMapEditorManager::instance->GetMap()->timers.TickTimeOutputLapses(60);
	player.Pass(0.1f);
	EXPECT_TRUE(HasBubble());
}

TEST_F(Producer, ABudOpensAtATap)
{
	Put(1201);
	EXPECT_TRUE(HasBubble()) << "with the rose";
	Save("bud");
	Tap(place);
	EXPECT_EQ(At(place), 1215);
}

TEST_F(Producer, ABubbleLeavesWhatLiesAboveToThePlayer)
{
	const Cell above = place + Cell{0, -1};
	LayOut({{place, 1201}, {above, Carrot}});
	CloseNews();
	Save("drawn_back");
	Tap(above);
	EXPECT_EQ(At(place), 1201) << "that was the carrot's";
	CloseNews(); // a window tells what carrots are for
	player.Drag(PlaceOf(above), PlaceOf(above + Cell{2, 0}));
	player.Pass(1);
	ASSERT_EQ(At(above), 0);
	Tap(above);
	EXPECT_EQ(At(place), 1215) << "here the bubble hangs again";
}

TEST_F(Producer, APresentOpensByItself)
{
	Put(1202);
	EXPECT_EQ(At(place), 0);
	EXPECT_GE(board().Count(), 2);
}

TEST_F(Producer, AChestThatWasHalfEmptyGivesOnlyTheRestAfterARestart)
{
	constexpr int Chest = 1800, Content = 4, Flower = 603;
	const Ref<TileMapEdit> elements = TileMapEditorManager::instance->Elements();
	Put(Chest);
	while (const std::optional<Cell> free = board().NearestFreeSpot(place, 1, 1))
		elements->CreateBlockAt(*free, Flower);
	elements->RemoveBlockAt(place + Cell{1, 0});
	const int others = board().Count() - 1;
	Tap(place);
	player.Click("ChestMessageBox/Root/Frame/Open");
	player.Pass(2);
	ASSERT_EQ(At(place), Chest);
	ASSERT_EQ(board().Count(), others + 2) << "there was room for one";

	Kill();
	Start();
	CloseNews();
	for (int column = -2; column <= 2; column++)
		TileMapEditorManager::instance->Elements()->RemoveBlockAt(place + Cell{column, 1});
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(place));
	Tap(place);
	EXPECT_EQ(At(place), 0) << "now it is empty";
	EXPECT_EQ(board().Count(), others - 5 + Content);
}

TEST_F(Producer, AMysteryEggGivesOnlyWhatHasBeenFound)
{
	auto row = [](int element) -> QVGame::ElementItem & {
		return const_cast<QVGame::ElementItem &>(ElementFactory::GetInstance().KindItem(element));
	};
	row(1207).mElementClickGet = "10020#1";
	row(10020).mElementClickGet = "624#625";
	Put(1207);
	Tap(place);
	Save("egg");
	EXPECT_EQ(At(place), 1207);
	reached::Find(625);
	CloseNews();
	Tap(place);
	EXPECT_EQ(At(place), 0);
	EXPECT_EQ(CountOf(625), 1);
}

TEST_F(Producer, ASpringHealsSickLandAndFillsAgain)
{
	Put(1208);
	const Land &land = board().GetLand();
	const std::optional<Cell> sick = land.NextSick();
	ASSERT_TRUE(sick);
	const int before = land.At(*sick).health;
	Tap(place);
	Save("spring");
	EXPECT_EQ(At(place), 1209);
	player.Pass(3);
	EXPECT_GT(land.At(*sick).health, before);
	Wait(120);
	EXPECT_EQ(At(place), 1208);
}

struct ProducerAtLevelFive : Producer {
	ProducerAtLevelFive() : Producer(5) {}
};

TEST_F(ProducerAtLevelFive, WhoeverTapsWhatHealsIsShownTheLandOnce)
{
	constexpr int Spring = 1208, Jar = 3051;
	const auto isSeen = [this] {
		const Cell sick = board().GetLand().NextSick().value();
		return boardView::IsInView(TileMapEditorManager::instance->Health()->At(sick));
	};
	for (const auto &[source, isNews] : {std::pair(Jar, true), {Spring, false}}) {
		Put(source);
		LookAt(TileMapEditorManager::instance->Elements()->GetBlock(place));
		ASSERT_FALSE(isSeen());
		Tap(place);
		EXPECT_EQ(isSeen(), isNews) << source;
	}
}

TEST_F(Producer, HealingIsKeptWhereAllIsWell)
{
	constexpr int Dew = 691;
	Put(Dew);
	board().GetLand().HealNext(1'000'000);
	Tap(place);
	EXPECT_EQ(At(place), Dew);
	EXPECT_EQ(player.Read("SampleTips"), "All the land here is well already.");
}

TEST_F(Producer, ALockedBoxAsksForDiamonds)
{
	Put(1212);
	const int before = Get(eP_Diamond);
	Tap(place);
	Save("box");
	player.Click("MessageBox/Root/Frame/Close");
	player.Pass(1);
	EXPECT_EQ(At(place), 1212);
	Tap(place);
	player.Click("MessageBox/Root/Frame/Middle");
	EXPECT_TRUE(player.PassUntil([this] { return At(place) == 734; }));
	EXPECT_TRUE(TileMapEditorManager::instance->Elements()->GetObject().FindInTree("effect_kaixiang"))
		<< "the player sees it open";
	EXPECT_EQ(Get(eP_Diamond), before - 5);
}

TEST_F(Producer, HeartsRiseFromTheAngel)
{
	Put(1211);
	player.Click(PlaceOf(place));
	player.Pass(0.6f);
	Save("hearts");
	EXPECT_TRUE(FindAny<LoveHeart>());
	player.Pass(3);
	EXPECT_FALSE(FindAny<LoveHeart>());
	EXPECT_EQ(At(place), 1211);
}

TEST_F(Producer, PearlsAreSoldWhenTheMerchantsAreHere)
{
	constexpr int Day = 86400, PriceOfANecklace = 60;
	OwnProfile()->mPlayerLevel = 6;
	const DateTime now = ServerClock::GetDateTime();
	auto isHere = [&](int days) {
		return GenerateSpecialActivity(now.PlusSeconds(double(days) * Day), 6).kind == eSAT_PearlMerchants;
	};
	int days = isHere(0) ? 2 : 0;
	Wait(days * Day);
	Put(1221);
	const std::string block = "TileMapEdit/" + TileMapEditorManager::instance->Elements()->GetBlock(place)->Name();
	EXPECT_FALSE(player.Sees(block + "/PearlActivityIcon"));
	Tap(place);
	EXPECT_FALSE(player.Sees(block + "/RecyclingUI"));
	const int today = days;
	while (!isHere(days))
		days++;
	Wait((days - today) * Day);
	for (int window = 0; window < 2; window++) { // the new day brings a calendar, and then a present
		CloseNews();
		player.Pass(3);
	}
	CloseNews();
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(place));
	EXPECT_TRUE(player.Sees(block + "/PearlActivityIcon"));
	Tap(place);
	Save("sell");
	const int before = Get(eP_Gold);
	player.Click(block + "/RecyclingUI/Root/Btn/RecyclingBtn");
	player.Pass(1);
	Save("sold");
	EXPECT_EQ(At(place), 0);
	EXPECT_EQ(Get(eP_Gold), before + PriceOfANecklace);
}

// A patch keeps the cells around it full, mostly of carrots.
TEST_F(Producer, APatchFillsWhatBecomesFreeBesideIt)
{
	constexpr int Caterpillar = 1244;
	Put(CarrotPatch);
	EXPECT_EQ(CountOf(Carrot), 0);
	Wait(31);
	EXPECT_EQ(CountOf(Carrot) + CountOf(Caterpillar), 8);
	Save("patch");
	const Cell beside{place.x + 1, place.y}, away{place.x + 3, place.y};
	player.Drag(PlaceOf(beside), PlaceOf(away));
	player.Pass(1);
	EXPECT_GT(At(away), 0);
	EXPECT_GT(At(beside), 0);
}

TEST_F(Producer, MarksShowWhatCountsForARunningActivity)
{
	constexpr int Day = 86400, Week = 7 * Day;
	const Cell site{32, 22};
	auto sees = [this](Cell cell, std::string_view mark) {
		const Ref<Object> block = TileMapEditorManager::instance->Elements()->GetBlock(cell);
		return player.Sees("TileMapEdit/" + block->Name() + "/" + std::string(mark));
	};
	for (const auto &[later, isChestTime] : {std::pair(Day, false), {Week, true}}) {
		Kill();
		server.PassTime(later);
		Start();
		OwnProfile()->mPlayerLevel = 6;
		LayOut({{place, 606}, {site, 857}, {{36, 22}, 645}});
		CloseNews();
		EXPECT_EQ(sees(place, "ChestActivityIcon"), isChestTime);
		EXPECT_NE(sees(site, "BuildActivityIcon"), isChestTime);
		Save(isChestTime ? "marks_later" : "marks");
	}
}

// A part of the wood lies in fog until it is bought.
TEST_F(Producer, TheFogLiftsFromLandThatHasBeenBought)
{
	Land &land = board().GetLand();
	const std::vector<Cell> bay = TileMapEditorManager::instance->Fog()->GetGreyBlocks(2);
	ASSERT_GT(bay.size(), 20u);
	const std::string sign = "Board/Markers/PurchaseRoot/Bay/Sign";
	player.Pass(1);
	EXPECT_FALSE(player.Sees(sign)) << "the wood is closed";
	OwnProfile()->mPlayerLevel = 9;
	reached::Find(605);
	BoardCounters::GetInstance().Add(eP_MagicStick, 50);
	TileMapEditorManager::instance->Clouds()->RequstUnlockBlock(land.At(bay[0]).area);
	player.Pass(6);
	LookAt(player.Find(sign));
	CloseNews();
	Save("for_sale");
	player.Click(sign);
	player.Pass(1);
	Save("buy_land");
	IAPTools::GetInstance().ProcessPurchase(ShopFactory::productIDToStore("pack60"), "receipt", "order");
	player.Pass(5);
	CloseNews();
	Save("bought_land");
	EXPECT_FALSE(player.Sees(sign));
	EXPECT_TRUE(land.IsClear(bay[0]));
}

TEST_F(Producer, ALanternDrivesTheFogAwayFromWhatLiesAroundIt)
{
	const Cell beside{place.x + 1, place.y}, next{place.x + 2, place.y}, far{place.x + 2, place.y + 2};
	LayOut({{place, 1216}, {beside, 603}, {next, 603}, {far, 603}});
	for (Cell cell : {beside, next, far})
		board().GetLand().Set(cell, {.fog = 1});
	CloseNews();
	Tap(place);
	EXPECT_EQ(At(place), 1217);
	EXPECT_TRUE(board().CanPickUp(board().At(beside)));
	EXPECT_TRUE(board().CanPickUp(board().At(next))) << "it touches the one beside the lantern";
	EXPECT_FALSE(board().CanPickUp(board().At(far)));
}

TEST_F(Producer, TheMarketPlaceOpensWithTheBakery)
{
	const Cell market{37, 20};
	LayOut({{place, 231}, {{33, 22}, 231}, {{31, 20}, 231}, {market, 1226}});
	CloseNews();
	Tap(market);
	EXPECT_EQ(player.Read("SampleTips"), "It opens when there is a bakery.");
	CombineThree(231, place);
	CloseNews();
	Save("bakery");
	EXPECT_EQ(CountOf(246), 1);
	EXPECT_EQ(At(market), 1227);

	// A player who has bought all his ovens finds one more, and this market place, when the clouds leave their land.
	// His bakery may be at work then.
	LayOut({{place, 247}, {{33, 22}, 231}, {market, 1226}});
	player.Pass(3);
	EXPECT_EQ(At({33, 22}), 684) << "nobody needs a fourth oven";
	EXPECT_EQ(At(market), 1227);
}

TEST(ShopElements, KeepTheirGroupsAndWeights)
{
	EXPECT_EQ(ModifyOutputItemParams("601,602#30|nothing|603#70"), "601,602#30|603#70");
}
