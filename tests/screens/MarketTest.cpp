#include "board/Reached.h"
#include "board/TileMapEdit.h"
#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "core/BuildSystemConfig.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "engine/Text.h"
#include "garden/BoardCounters.h"
#include "garden/rules/Search.h"
#include "login/LoginManager.h"
#include "model/ActivityManager.h"
#include "model/BagSystem.h"
#include "model/Ledger.h"
#include "model/MarketGoods.h"
#include "model/OncePack.h"
#include "model/OwnPlayer.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "model/TankSystem.h"
#include "platform/HomeAds.h"
#include "platform/HomeTill.h"
#include "platform/IAPTools.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_progress.h"
#include "screens/economy/CoinInfoPanel.h"
#include "screens/economy/FenroMarketItem3Script.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/economy/FenroMaterialMessageBoxScript.h"
#include "screens/economy/FenroStoreScript.h"
#include "screens/economy/GiftGoods.h"
#include "screens/economy/GiftOffers.h"
#include "screens/economy/ShopGoods.h"
#include "screens/home/FenroElementBuyScript.h"
#include "screens/home/FenroGoldMesssageBoxScript.h"
#include "screens/home/FenroSpeedUpMessageBoxScript.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "screens/home/UILogin.h"
#include "server/Request.h"
#include "support/HomeGame.h"
#include "support/HomeScreen.h"
#include "support/ScreenTest.h"
#include "tilemap/CameraHandler.h"
#include "windows/UINetTipsSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

namespace {
// Opens the stall with the tools, and returns the names of its cells.
std::string ToolsForSale(Player &player)
{
	FenroMarketScript::Open(FenroMarket_Prop);
	player.Pass(1);
	std::string names;
	for (const Ref<Object> &tool : player.Find("FenroMarket/Root/Frame/Prop/Container").Children())
		names += tool->Name() + " ";
	return names;
}
}

// The market with the server that counts what was bought.
class Market : public HomeGame {
protected:
	Market()
	{
		seesWindows = true;
		player.Pass(0.5f);
		UIRootCacheManager::DoClear();
		player.Pass(0.5f);
	}
	int InBubbles(int element)
	{
		int count = 0;
		for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
			count += std::ranges::count(bubble->iBlockIDs, element);
		return count;
	}
	int CountedForTaskOfTheDay()
	{
		constexpr int BuyTwoThings = 23;
		int count = 0;
		server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [&](Request &request) {
			for (const auto &task : request.Load<GSProto::CMD_DAY_TASK_REQ_SC>().stTaskDataList)
				if (task->iTaskID == BuyTwoThings)
					count = task->iCurGoal;
		});
		return count;
	}
	void Buy(const std::string &stall, int shopId)
	{
		player.Click("FenroMarket/Root/Frame/" + stall + "/Container/Goods" + std::to_string(shopId) + "/Buy");
		player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
		player.Pass(0.3f);
	}
};

TEST_F(Market, GoodsAndTheFreeChestComeBackForDiamonds)
{
	constexpr int Seedlings = 501, Seedling = 601, FreeChest = 550, Chest = 1800;
	BoardCounters::GetInstance().Set(eP_Gold, 100);
	FenroMarketScript::Open(FenroMarket_Material);
	player.Pass(1);
	Buy("Material", Seedlings);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Gold), 70);
	EXPECT_EQ(InBubbles(Seedling), 3);

	const Ref<Object> dot = UILogin::GetInstance().GetUITra("BottomRight/Market/SpriteTip");
	EXPECT_TRUE(FenroMarketScript::isGetFreeChest());
	EXPECT_TRUE(dot->IsActive());
	FenroMarketScript::Open(FenroMarket_Special);
	player.Pass(1);
	Buy("Special", FreeChest);
	EXPECT_EQ(InBubbles(Chest), 1);
	EXPECT_FALSE(FenroMarketScript::isGetFreeChest());
	EXPECT_FALSE(dot->IsActive());
	player.SavePicture(testing::TempDir() + "/market_special.png");

	const auto askForNewGoods = [this] {
		player.Click("FenroMarket/Root/Frame/Update/Refresh");
		player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
		player.Pass(0.3f);
	};
	const int diamonds = OwnProfile()->mDiamond;
	askForNewGoods();
	EXPECT_EQ(OwnProfile()->mDiamond, diamonds - 5);
	EXPECT_TRUE(FenroMarketScript::isGetFreeChest());
	player.Pass(1); // a hasty second tap is not answered
	askForNewGoods();
	EXPECT_EQ(OwnProfile()->mDiamond, diamonds - 5) << "everything is in stock";
	EXPECT_TRUE(player.Sees("SampleTips"));

	FenroMarketScript::Open(FenroMarket_Material);
	player.Pass(0.5f);
	const std::string left =
		"FenroMarket/Root/Frame/Material/Container/Goods" + std::to_string(Seedlings) + "/LabelLeft";
	EXPECT_EQ(player.Read(left), "4 left");
	askForNewGoods();
	EXPECT_EQ(OwnProfile()->mDiamond, diamonds - 10);
	EXPECT_EQ(player.Read(left), "5 left");
}

class LaterMarket : public HomeGame {
protected:
	LaterMarket() : HomeGame(false, false, 6) {}
};

TEST_F(LaterMarket, ItsDoorCallsWhenThereIsAFreeChestAndOnlyThen)
{
	constexpr float NextPing = 4;
	const Ref<Object> dot = UILogin::GetInstance().GetUITra("BottomRight/Market/SpriteTip");
	shopGoods::Buy({.shopId = HomeChest});
	player.Pass(NextPing);
	EXPECT_FALSE(dot->IsActive());
	server->CutConnections();
	player.Pass(NextPing);
	EXPECT_FALSE(dot->IsActive()) << "the level was unknown for a moment";
	server.PassTime(ServerClock::GetTimeToMidnightS());
	player.Pass(NextPing);
	EXPECT_TRUE(dot->IsActive()) << "a new day has begun";
}

TEST_F(LaterMarket, TheTimeBelowTheEnergyLeadsToMoreAsItsCounterDoes)
{
	BoardCounters::GetInstance().Set(eP_Energy, 30);
	player.Pass(1.5f);
	seesWindows = true;
	player.Click("UILoginRoot/Panel/Container/TopRight/CurrencyProperty/Grid/B/Time");
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees("FenroStore"));
}

// While the box offers the missing gold, the diamonds are the only counter on the screen.
TEST_F(LaterMarket, WhatIsBoughtWithMissingGoldFliesToItsCounter)
{
	seesWindows = true;
	BoardCounters::GetInstance().Set(eP_Gold, 100);
	BoardCounters::GetInstance().Set(eP_Energy, 0);
	OpenWindow(enFuncName_FenroStore);
	player.Pass(1);
	player.Click("FenroStore/Root/Frame/List/Container/Row/Cost");
	player.Pass(0.7f);
	player.Click("GoldMessageBox/Root/Frame/Buy");
	EXPECT_TRUE(player.PassUntil([this] { return player.Sees("UIRootCache/GoldAnimation"); }, 2));
	player.Pass(0.4f);
	EXPECT_FALSE(player.Sees("GoldMessageBox"));
	EXPECT_EQ(player.Find("UILoginRoot/Panel/Container/TopRight/CurrencyProperty")
				  .Get<TuvoCurrencyPropertyScript>()
				  ->GetUICurrentValue(eP_Energy),
		0)
		<< "it has not landed yet";
}

TEST_F(LaterMarket, ATapOnEnergyCountsThoughTheServerAnswersMeanwhile)
{
	seesWindows = true;
	const int energy = BoardCounters::GetInstance().Get(eP_Energy);
	BoardCounters::GetInstance().Set(eP_Gold, 1000);
	OpenWindow(enFuncName_FenroStore);
	player.Pass(1);
	player.Press(player.PlaceOf("FenroStore/Root/Frame/List/Container/Row/Cost"));
	TankSystem::SendQueryAssetsRequest();
	player.Pass(0.1f);
	player.Release();
	player.Pass(1);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Energy), energy + 80);
}

TEST_F(LaterMarket, ANewDayComesToAllStalls)
{
	const std::string chest = "FenroMarket/Root/Frame/Special/Container/Goods" + std::to_string(HomeChest) + "/Buy";
	seesWindows = true;
	shopGoods::Buy({.shopId = HomeChest});
	player.Pass(1);
	FenroMarketScript::Open(FenroMarket_Special);
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees(chest));
	FenroMarketScript::Open(FenroMarket_Material);
	server.PassTime(ServerClock::GetTimeToMidnightS());
	player.Pass(5);
	FenroMarketScript::Open(FenroMarket_Special);
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees(chest));
}

// Each day, the tools are chosen at random.
TEST_F(LaterMarket, AnOpenStallHasOtherToolsFromMidnightOn)
{
	constexpr int Teapot = 7496;
	const auto tools = [this] { return ToolsForSale(player); };
	seesWindows = true;
	reached::Find(Teapot);
	for (int day = 0; day < 3; day++) {
		tools();
		server.PassTime(ServerClock::GetTimeToMidnightS());
		player.Pass(5);
		const std::string atMidnight = tools();
		FenroMarketScript::Close();
		player.Pass(1);
		EXPECT_EQ(atMidnight, tools()) << "a new opening would bring others";
	}
}

// The price grows with what has been bought in a day.
TEST_F(LaterMarket, AnOpenStoreSellsEnergyAtItsFirstPriceFromMidnightOn)
{
	const std::string price = "FenroStore/Root/Frame/List/Container/Row/Cost";
	seesWindows = true;
	BoardCounters::GetInstance().Set(eP_Gold, 1000);
	FenroStoreScript::SetGold2EnergyNum(160, true);
	OpenWindow(enFuncName_FenroStore);
	player.Pass(0.5f);
	EXPECT_EQ(player.Read(price), "700");
	server.PassTime(ServerClock::GetTimeToMidnightS());
	player.Pass(5);
	EXPECT_EQ(player.Read(price), "350");
}

// There are no videos on this machine: what a phone gives for one comes at once.
TEST_F(LaterMarket, TheStoreGivesALittleEnergyEveryTwentyMinutes)
{
	const std::string extra = "FenroStore/Root/Frame/List/Container/Row/Extra";
	Kill();
	SetService<Ads>(std::make_unique<HomeAds>());
	Start();
	seesWindows = true;
	const auto energy = [] { return BoardCounters::GetInstance().Get(eP_Energy); };
	OpenWindow(enFuncName_FenroStore);
	player.Pass(0.5f);
	const int before = energy();
	const Vec2 button = player.PlaceOf(extra);
	for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended, TouchPhase::Began, TouchPhase::Ended})
		Input::Touch(phase, button); // two taps in one slow frame
	for (int tap = 0; tap < 3; tap++) {
		player.Click(button);
		player.Pass(0.1f);
	}
	EXPECT_EQ(energy(), before + 30) << "one for all hasty taps";
	UIRootCacheManager::DoClear(); // closes the pack that is offered next
	OpenWindow(enFuncName_FenroStore);
	player.Pass(1.5f);
	EXPECT_FALSE(player.Sees(extra));
	server.PassTime(1200);
	player.Pass(5);
	EXPECT_TRUE(player.Sees(extra)) << "the store was open all the time";
	SetService<Ads>(nullptr);
}

// The server sends the account with the new bag only after it has confirmed the payment.
TEST_F(Market, APackThatHasJustBeenBoughtIsNotForSaleAnyMore)
{
	const auto packs = [] {
		return UIRootCacheManager::GetFuncNoCreate<FenroMarketScript>()
			->GetObject()
			.Find("Root/Frame/Store")
			->GetAllBelow<FenroMarketItem3Script>()
			.size();
	};
	FenroMarketScript::Open(FenroMarket_Store);
	player.Pass(0.5f);
	const std::size_t before = packs();
	ASSERT_GT(before, 0u);
	IAPTools::GetInstance().ProcessPurchase(std::string(BuildSystemConfig::APP_ID) + ".pack21", "receipt", "once");
	player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
	player.Pass(0.3f);
	EXPECT_EQ(packs(), before - 1);
}

// The window that offers this pack waits until the player has played for a while. It does not open any more when he
// changes maps before.
TEST_F(Market, ThePackWithPetsLiesThereAsLongAsItIsOnOffer)
{
	constexpr int LevelOfPets = 12;
	OwnProfile()->mPlayerLevel = LevelOfPets;
	const auto isForSale = [this] {
		FenroMarketScript::Open(FenroMarket_Store);
		player.Pass(0.5f);
		const auto packs = player.Find("FenroMarket/Root/Frame/Store").GetAllBelow<Label>();
		const bool isThere =
			std::ranges::count(packs, "Duck and company", [](const auto &label) { return label->Text(); });
		UIRootCacheManager::DoClear();
		return isThere;
	};
	EXPECT_FALSE(isForSale());
	ShopFactory::GetInstance().CheckLevelGift(LevelOfPets, true);
	UIRootCacheManager::ForgetTasks();
	EXPECT_TRUE(isForSale());
	server.PassTime(ServerClock::Day);
	player.Pass(5);
	EXPECT_FALSE(isForSale());
}

// Three packs lie beside each other, the others below.
TEST_F(Market, EachPackCanBeReached)
{
	SetService<Purchases>(std::make_unique<HomeTill>());
	IAPTools::GetInstance().Init();
	OwnProfile()->mPlayerLevel = 13;
	OncePack::Energy.NoteOffer();
	FenroMarketScript::Open(FenroMarket_Store);
	player.Pass(0.5f);
	const std::string packs = "FenroMarket/Root/Frame/Store", last = packs + "/Container/Combination";
	EXPECT_EQ(player.Find(packs).GetAllBelow<FenroMarketItem3Script>().size(), 4u);
	const Vec3 beginning = player.Find(packs).LocalPosition();
	player.Roll(packs, -9);
	player.Pass(1);
	player.Click(last + "/Buy");
	player.Pass(1);
	EXPECT_EQ(player.Find(packs).GetAllBelow<FenroMarketItem3Script>().size(), 3u) << "it is his at once";
	EXPECT_EQ(player.Find(packs).LocalPosition(), beginning) << "three need no second row";
	SetService<Purchases>(nullptr);
}

TEST_F(Market, WhatAPackBringsIsCountedAsItArrives)
{
	SetService<Purchases>(std::make_unique<HomeTill>());
	IAPTools::GetInstance().Init();
	OncePack::Energy.NoteOffer();
	FenroMarketScript::Open(FenroMarket_Store);
	player.Pass(0.5f);
	const int energy = BoardCounters::GetInstance().Get(eP_Energy);
	player.Click("FenroMarket/Root/Frame/Store/Container/Gift/Buy");
	EXPECT_TRUE(player.PassUntil([=] { return BoardCounters::GetInstance().Get(eP_Energy) > energy; }));
	player.Pass(0.5f);
	const auto &counters =
		*player.Find("UILoginRoot/Panel/Container/TopRight/CurrencyProperty").Get<TuvoCurrencyPropertyScript>();
	EXPECT_EQ(counters.GetUICurrentValue(eP_Energy), energy);
	player.Pass(3);
	EXPECT_EQ(counters.GetUICurrentValue(eP_Energy), energy + 300);
	SetService<Purchases>(nullptr);
}

TEST_F(Market, HastyTapsGetAPackOnce)
{
	constexpr int InPack = 300;
	SetService<Purchases>(std::make_unique<HomeTill>());
	IAPTools::GetInstance().Init();
	player.Pass(0.3f);
	const int gold = BoardCounters::GetInstance().Get(eP_Gold);
	FenroBuyMagicStickGiftScript::Open(std::string(BuildSystemConfig::APP_ID) + ".pack40");
	player.Pass(0.5f);
	const Vec2 button = player.PlaceOf("FenroBuyMagicStickGift/Root/Frame/Buy");
	for (int tap = 0; tap < 6; tap++) {
		player.Click(button);
		player.Pass(0.05f);
	}
	player.Pass(1);
	player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Gold), gold + InPack);
	SetService<Purchases>(nullptr);
}

// The player has bought the packs in windows of their own: then there is nothing new in the market.
TEST_F(Market, ItsDoorTellsOfNewPacksAsLongAsThereAreAny)
{
	PlayerNotes::Set(LocalConstKey::FenroNewShopGift, "true");
	EXPECT_TRUE(FenroMarketScript::isNewGift());
	const Ref<BagSystem> bag = OwnSystem<BagSystem>();
	for (const auto &row : ShopFactory::GetInstance().GetAllStoreItemList())
		bag->ChangeBagItemCount(row->mGameItem, 1);
	EXPECT_FALSE(FenroMarketScript::isNewGift());
}

TEST_F(Market, TheCountersBeforeItLeadToMore)
{
	OpenFunctions::FinishFunctionOpen(GuideFunctionOpen_Market);
	FenroMarketScript::Open(FenroMarket_Special);
	player.Pass(1);
	const std::string counters = "UILoginRoot/Panel/Container/TopRight/CurrencyProperty/Grid/";
	player.Click(counters + "C/Add");
	player.Pass(1);
	player.SavePicture(testing::TempDir() + "/market_diamonds.png");
	EXPECT_TRUE(UIRootCacheManager::GetInstance().isUIExist(enFuncName_FenroMarket));
	ASSERT_TRUE(UIRootCacheManager::GetInstance().isUIExist(enFuncName_FenroBuyDiamond));
	player.Click("FenroBuyDiamond/Root/Frame/Close");
	player.Pass(1);
	player.Click(counters + "B/Add");
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees("FenroMarket/Root/Frame/Gold")) << "gold is changed there";

	UIRootCacheManager::DoClear(); // as "Show me" does
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees(counters + "E")) << "all counters of the garden are there again";

	OpenWindow(enFuncName_FenroActivity, {int(eAT_Build)});
	player.Pass(3);
	player.Click(counters + "A/Add");
	player.Pass(1);
	player.Click("FenroMarket/Root/Frame/Close");
	player.Pass(1);
	player.Click(counters + "B/Add");
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees("FenroBuyDiamond")) << "those of the window below are there again";
}

TEST_F(Market, WhoHasTooFewMagicSticksIsLedToWhereTheyAreSold)
{
	constexpr int Lemonade = 603;
	OwnProfile()->mPlayerLevel = 8;
	FenroMarketScript::Open(FenroMarket_Special);
	player.Pass(1);
	Buy("Special", Lemonade);
	player.Pass(0.5f);
	player.SavePicture(testing::TempDir() + "/too_few_sticks.png");
	ASSERT_TRUE(player.Sees("FenroBuyMagicStick"));
	player.Click("FenroBuyMagicStick/Root/Frame/Close");
	player.Pass(1);
	EXPECT_TRUE(player.Sees("FenroMarket/Root/Frame/Special"));
}

// Who has brought one tool from the island can buy all of them at home, for the island's money.
TEST_F(Market, ToolsDoTheirWorkOnceAndThereAreMore)
{
	constexpr int Teapot = 7496, OneTeapot = 615;
	const auto energy = [] { return BoardCounters::GetInstance().Get(eP_Energy); };
	const int before = energy();
	LayOut({{{34, 21}, Teapot}});
	player.Click(PlaceOf({34, 21}));
	player.Pass(1);
	EXPECT_EQ(energy(), before + 40);
	EXPECT_FALSE(board().At({34, 21}));

	BoardCounters::GetInstance().Set(eP_Conch, 20);
	FenroMarketScript::Open(FenroMarket_Prop);
	player.Pass(1);
	player.SavePicture(testing::TempDir() + "/market_tools.png");
	EXPECT_EQ(player.Find("FenroMarket/Root/Frame/Prop/Container").ChildCount(), 6);
	shopGoods::Buy({.shopId = OneTeapot});
	player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Conch), 5);
	EXPECT_EQ(InBubbles(Teapot), 1);
}

// The player pays for new tools, which are chosen at random. Then he closes the market at once, or opens it again, or
// the game ends.
TEST_F(Market, OtherToolsAreThereWhateverBecomesOfTheWindowInWhichTheyWerePaid)
{
	constexpr int Teapot = 7496;
	const auto tools = [this] { return ToolsForSale(player); };
	reached::Find(Teapot);
	for (const std::string end : {"closed", "opened again", "killed"}) {
		const std::string before = tools();
		server->HoldAnswers(GSProto::CMD_REMOVE_SHOPEDITEMLIST);
		player.Click("FenroMarket/Root/Frame/Update/Refresh");
		player.Pass(1);
		UIRootCacheManager::DoClear();
		player.Pass(0.5f);
		if (end == "opened again")
			tools();
		if (end == "killed")
			Kill();
		server->ReleaseAnswers();
		if (end == "killed")
			Start();
		player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
		EXPECT_NE(tools(), before) << end;
	}
}

TEST_F(Market, TheFreeEnergyIsThereOnceAlsoWhenTheServerHasNotHeardOfIt)
{
	const auto take = [this] {
		OpenWindow(enFuncName_FenroStore, {0});
		player.Pass(1);
		player.Click("FenroStore/Root/Frame/List/Container/Row/Take");
		player.Pass(1.5f);
	};
	const int energy = BoardCounters::GetInstance().Get(eP_Energy);
	server->HearOnly(0);
	take();
	Kill();
	server->Stop();
	server->Start();
	Start();
	take();
	player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Energy), energy + 80);
}

TEST_F(Market, HastyClicksBuyOnceAndThoseOfSomebodyWhoLooksOneEach)
{
	constexpr int Seedlings = 501, Price = 30;
	const struct {
		int clicks;
		float apart; // seconds
		int bought;
	} cases[] = {{2, 0.2f, 1}, {2, 0.45f, 1}, {4, 0.3f, 1}, {9, 0.13f, 1}, {3, 0.55f, 3}};
	for (const auto &test : cases) {
		BoardCounters::GetInstance().Set(eP_Gold, 1000);
		FenroMarketScript::Open(FenroMarket_Material);
		player.Pass(1);
		for (int click = 0; click < test.clicks; click++) {
			player.Click("FenroMarket/Root/Frame/Material/Container/Goods" + std::to_string(Seedlings) + "/Buy");
			player.Pass(test.apart - 2 / 30.f);
		}
		EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Gold), 1000 - Price * test.bought)
			<< test.clicks << " clicks, " << test.apart << " s apart";
		BoardCounters::GetInstance().Set(eP_Gold, 1000);
		shopGoods::Renew({Seedlings}, {});
		player.Pass(1);
	}
}

// The purchase counts even if the game ends before the confirmation arrives.
TEST_F(Market, APackThatIsSoldOnceIsSoldOnce)
{
	for (const OncePack *pack : {&OncePack::Energy, &OncePack::Diamonds}) {
		pack->NoteOffer();
		EXPECT_TRUE(pack->LiesInMarket());
		server->HoldAnswers(GSProto::CMD_BUY_PRODUCT);
		IAPTools::GetInstance().ProcessPurchase(pack->product, "receipt", pack->product);
		player.Pass(1);
		EXPECT_TRUE(UINetTipsSgl::GetOpen()) << "nothing would show that the game waits";
		player.Pass(31);
		EXPECT_FALSE(UINetTipsSgl::GetOpen()) << "he can go on, and it is asked for by the way";
		Kill();
		server->ReleaseAnswers();
		Start();
		player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
		EXPECT_FALSE(pack->LiesInMarket());
		EXPECT_TRUE(OpenFunctions::isFunctionOpen(pack->bought));
	}
}

// The answers come at different moments on the way back to the logo, when there is no board, and no window that was
// buying.
TEST_F(Market, WhatWasPaidIsHadWhereverThePlayerIsMeanwhile)
{
	constexpr int Seedlings = 501, Seedling = 601, InPack = 605;
	constexpr double Day = 86400, NextPing = 4;
	const std::string app = BuildSystemConfig::APP_ID;
	server.PassTime(Day); // nobody builds for an event on his first day
	player.Pass(NextPing);
	BoardCounters::GetInstance().Set(eP_Gold, 1000);
	auto has = [&](int element) {
		return InBubbles(element) + std::ranges::count_if(board().Pieces(),
										[&](PieceId piece) { return board().Find(piece)->element == element; });
	};
	int purchases = 0;
	for (int frame : {0, 1, 2, 4, 8}) { // the way back to the logo takes at most five
		SCOPED_TRACE(testing::Message() << "after frame " << frame);
		const auto seedlings = has(Seedling), inPack = has(InPack);
		for (int command : {GSProto::CMD_BUY_SHOPITEM, GSProto::CMD_BUY_PRODUCT})
			server->HoldAnswers(command);
		if (frame == 0)
			IAPTools::GetInstance().ProcessPurchase(app + ".pack50", "receipt", "pass of the builders' days");
		IAPTools::GetInstance().ProcessPurchase(app + ".pack21", "receipt", "pack " + ToText(frame));
		shopGoods::Buy({.shopId = Seedlings}, {});
		player.Pass(0.1f);
		LoginManager::GetInstance().ReturnToLogo();
		for (int i = 0; i < frame; i++)
			player.Pass(1 / 30.f);
		server->ReleaseAnswers();
		ASSERT_TRUE(player.PassUntil(
			[] { return TileMapEditorManager::instance && BoardStands() && Ledger::GetInstance().IsEmpty(); }));
		player.Pass(1);
		EXPECT_EQ(has(Seedling), seedlings + 3);
		EXPECT_EQ(has(InPack), inPack + 2);
		EXPECT_TRUE(ActivityManager::GetInstance().IsActivityVipValid(eAT_Build));
		EXPECT_GE(CountedForTaskOfTheDay(), std::min(++purchases, 2));
	}
}

// The store of this machine gives a dollar's worth of diamonds for each day on which the player comes: a small pack a
// day, or a larger one after some days.
TEST_F(Market, DiamondsTakeDaysAndNoMoney)
{
	SetService<Purchases>(std::make_unique<HomeTill>());
	const std::string app = BuildSystemConfig::APP_ID, small = app + ".pack1", large = app + ".pack2";
	auto priceOf = [](const std::string &pack) { return Service<Purchases>().Find(pack)->priceText; };
	IAPTools::GetInstance().Init();
	player.Pass(0.3f);
	EXPECT_EQ(priceOf(small), "Get it") << "it takes a day";
	EXPECT_EQ(priceOf(large), "In 4 days");
	EXPECT_EQ(priceOf(app + ".pack33"), "Free");
	EXPECT_EQ(priceOf(app + ".pack8"), "In 4 days") << "the month card brings some, too";
	const int diamonds = OwnProfile()->mDiamond;
	IAPTools::BuyProduct(small);
	player.Pass(31); // the player thinks about it
	EXPECT_FALSE(player.Sees("SampleTips")) << "no server is late";
	std::string question;
	for (const Ref<Label> &line : player.Find("MessageBox/Root/Frame/ShowContext1").GetAllBelow<Label>())
		question += line->Text() + " ";
	EXPECT_NE(question.find("it uses 1 of 1."), std::string::npos) << question;
	EXPECT_EQ(question.find('$'), std::string::npos) << question;
	EXPECT_FALSE(FindObject("MessageBox/Root/Frame/Close")) << "the store waits for an answer";
	player.Click("MessageBox/Root/Frame/Left"); // the answer "no"
	player.Pass(1);
	IAPTools::BuyProduct(small);
	player.Pass(1);
	player.Click("MessageBox/Root/Frame/Right");
	player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
	EXPECT_EQ(priceOf(small), "Tomorrow");
	ShopSystem::OpenExtraDiamondGift();
	EXPECT_FALSE(OncePack::Diamonds.LiesInMarket()) << "nobody is offered what he cannot have yet";
	IAPTools::BuyProduct(small);
	player.Pass(1);
	EXPECT_FALSE(player.Sees("MessageBox/Root/Frame/Right"));
	EXPECT_EQ(OwnProfile()->mDiamond, diamonds + 60);

	OpenWindow(enFuncName_FenroBuyDiamond);
	const std::string price = "FenroBuyDiamond/Root/Frame/Grid/First/Buy";
	player.Pass(1);
	EXPECT_EQ(player.Read(price), "Tomorrow");
	server.PassTime(ServerClock::Day);
	player.Pass(5);
	EXPECT_EQ(player.Read(price), "Get it") << "it was open at midnight";

	IAPTools::BuyProduct(small);
	player.Pass(1);
	player.Click("MessageBox/Root/Frame/Right");
	Kill();
	Start();
	EXPECT_TRUE(player.PassUntil([&] { return OwnProfile()->mDiamond == diamonds + 120; })) << "it comes after all";
	OpenWindow(enFuncName_FenroBuyDiamond);
	player.Pass(1);
	EXPECT_EQ(player.Read(price), "Tomorrow") << "and takes its day";
	server->HoldAnswers(GSProto::CMD_QUERY_SEVEN_DAYAWARD);
	server->CutConnections();
	server.PassTime(ServerClock::Day);
	player.Pass(5);
	server->ReleaseAnswers();
	player.Pass(0.1f);
	EXPECT_EQ(player.Read(price), "Get it") << "the day began while the line was broken";

	for (int day = 2; day <= 5; day++) {
		EXPECT_TRUE(Service<Purchases>().Find(large)->isForLater) << day;
		Kill();
		server.PassTime(ServerClock::Day);
		Start();
		player.Pass(1);
	}
	EXPECT_EQ(priceOf(large), "Get it");
	SetService<Purchases>(nullptr);
}

class EconomyWindows : public ScreenTest {};

TEST_F(EconomyWindows, APackInTheMarketIsTidy)
{
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		LocManager::SetLanguage(language->mID);
		for (const char *pack : {"pack15", "pack16", "pack21", "pack36"}) {
			Object &cell = *AddChild(
				*FindObject("UIRootCache"), AssetBundleMgr::GetAssetObject(BundleKind::Ui, "MarketGift").Template());
			cell.Get<FenroMarketItem3Script>()->SetDisplay("com.kestrolan.fenro." + std::string(pack));
			player.Pass(0.1f);
			ExpectTidy(cell, "market_" + std::string(pack) + "_" + language->mLanguage);
			DestroyNow(cell);
		}
	}
}

TEST_F(EconomyWindows, WhoMayStopTheBeesReadsWhatThatCosts)
{
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		LocManager::SetLanguage(language->mID);
		FenroSpeedUpMessageBoxScript::Open(true, true, 3600, [](enClickType) {});
		player.Pass(1);
		Save("stop_the_bees_" + language->mLanguage);
		ExpectTidy(player.Find("SpeedUpMessageBox/Root/Frame"), "stop_the_bees_" + language->mLanguage);
		UIRootCacheManager::DoClear();
		player.Pass(0.1f);
	}
}

TEST_F(EconomyWindows, APackIsOfferedBySomebodyWithAllThatIsInIt)
{
	FenroBuyLandScript::OpenByStoreID("com.kestrolan.fenro.pack21", 0);
	Save("economy_pack");
	EXPECT_EQ(player.Read("FenroBuyLand/Root/Frame/Buy"), "$1.99");
	EXPECT_TRUE(player.Sees("FenroBuyLand/Root/Frame/Role"));
	EXPECT_FALSE(player.Sees("FenroBuyLand/Root/Frame/Land"));
}

TEST_F(EconomyWindows, WhatNobodySellsIsNotOffered)
{
	FenroBuyLandScript::Open(987654, 0);
	player.Pass(0.2f);
	EXPECT_FALSE(UIRootCacheManager::GetInstance().isUIExist(enFuncName_FenroBuyLand));
	EXPECT_TRUE(player.Sees("SampleTips"));
}

// This holds whatever the player has found until then.
TEST_F(EconomyWindows, WhatIsForSaleStaysForSaleAtHigherLevels)
{
	constexpr int HighestLevel = 60;
	for (int stall : {FenroMarket_Gold, FenroMarket_Material, FenroMarket_Special, FenroMarket_InstanceShop,
			 FenroMarket_ActivityShop}) {
		const auto &row = ShopFactory::GetInstance().GetFenroMaketItemByType(stall);
		ASSERT_TRUE(row) << stall;
		const int columns = Split(row->mOpenOrder, '#').size();
		for (int column = 1; column <= columns; column++) {
			const std::string goods = ShopFactory::GetFenroMaketCell(*row, column);
			std::vector<int> ids;
			for (const std::string &one : Split(goods, '|'))
				ids.push_back(TryReadInt(Split(one, '#')[0]).value_or(0));
			for (int found = 0; found < 1 << ids.size(); found++) {
				const auto isFound = [&](int id) { return found >> (std::ranges::find(ids, id) - ids.begin()) & 1; };
				for (int level = 1; level < HighestLevel; level++)
					EXPECT_TRUE(marketGoods::ByLevel(goods, level, isFound) == 0 ||
								marketGoods::ByLevel(goods, level + 1, isFound) > 0)
						<< row->mID << ": " << goods << " has nothing at level " << level + 1;
			}
		}
	}
}

TEST(GiftGoods, CountWithAnXOrAUnit)
{
	const std::pair<std::string, std::vector<std::string>> rows[] = {{"rose#Null#3", {"x3"}}, {"rose#ic_gold#3", {"3"}},
		{"rose#ic_gold#3#log#ic_gold#4", {"x3", "4"}}, {"rose#ic_gold", {}}};
	for (const auto &[shown, counts] : rows) {
		std::vector<std::string> texts;
		for (const GiftThing &thing : ThingsOf({.mIconName = shown}))
			texts.push_back(thing.count);
		EXPECT_EQ(texts, counts) << shown;
	}
}

TEST_F(EconomyWindows, WhoAsksForABuildingThatIsNotThereHearsWhatItIsMadeOf)
{
	OpenWindow(enFuncName_FenroOrderShop);
	player.Pass(0.5f);
	player.Click("FenroOrderShop/Root/Frame/Shops/Chosen/Go");
	player.Pass(0.1f);
	EXPECT_EQ(player.Read("SampleTips"), "Three parts make a flower shop.");
}

// The game hands over these diamonds by itself, so the player is not waiting for them.
TEST_F(HomeScreen, NobodyIsToldThatTheServerHasTroubleWithTheDiamondsOfALevel)
{
	const auto hear = [](const GSProto::SCMessage &message) { PBNetworkWrapper::mRecvEvent.Raise(message); };
	GSProto::SCMessage account{.iCmd = GSProto::CMD_QUERY_ASSETS};
	account.scQueryAssets.Make().assets = GSProto::AccountAssets{.iDiamond = 20};
	hear(account);
	Ledger::GiveDiamonds(5);
	int errors = 0;
	player.PassUntil([&] {
		if (Ledger::GetInstance().Next()) {
			hear({.iCmd = GSProto::CMD_ERROR_MSG, .scErrorMsg = GSProto::CMD_ERROR_MSG_SC()});
			errors++;
		} else {
			hear(account); // no diamonds have come
		}
		return errors == 4 || player.Sees("SampleTips");
	});
	EXPECT_EQ(errors, 4);
}

TEST_F(HomeScreen, WhoLacksGoldOrMaterialsSeesHisDiamondsAndGetsMoreThere)
{
	const std::function<void()> boxes[] = {[] { FenroGoldMesssageBoxScript::Open(30, {}); },
		[] {
			FenroMaterialMessageBoxScript::Open({{.iType = GSProto::enAwardType_Item, .iId = 5001, .iVal = 3}}, {});
		}};
	OpenFunctions::FinishFunctionOpen(GuideFunctionOpen_Market);
	for (const auto &open : boxes) {
		FenroMarketScript::Open(FenroMarket_Special); // shows its own counters, which the box must replace
		player.Pass(0.5f);
		open();
		player.Pass(0.5f);
		player.Click("UILoginRoot/Panel/Container/TopRight/CurrencyProperty/Grid/A/Add");
		player.Pass(0.5f);
		EXPECT_TRUE(player.Sees("FenroBuyDiamond"));
		UIRootCacheManager::DoClear();
		player.Pass(0.5f);
	}
}

TEST_F(HomeScreen, NoCounterOfTheMarketCoversTheDiamondsThatAreOfferedOverIt)
{
	const std::string more = "UILoginRoot/Panel/Container/TopRight/CurrencyProperty/Grid/B/Add";
	BoardCounters::GetInstance().Set(eP_Diamond, 0);
	OpenFunctions::FinishFunctionOpen(GuideFunctionOpen_Market);
	FenroMarketScript::Open(FenroMarket_Material);
	player.Pass(0.5f);
	FenroGoldMesssageBoxScript::Open(
		30, [](enClickType) { UIRootCacheManager::Close(enFuncName_FenroGoldMessageBox); });
	player.Pass(0.5f);
	player.Click("GoldMessageBox/Root/Frame/Buy"); // too dear: the diamonds open, and then this box closes
	player.Pass(0.5f);
	EXPECT_THROW(player.Click(more), std::exception);
	Tell(EVENT_BUY_PRODUCT_FINISH, {.bIsOk = true}); // the market refills its stalls
	player.Pass(0.5f);
	EXPECT_THROW(player.Click(more), std::exception);
	player.Click("FenroBuyDiamond/Root/Frame/Close");
	player.Pass(0.5f);
	player.Click(more);
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees("FenroBuyDiamond"));
}

// The colour follows the diamonds even while the window is hidden, and when the server changes them.
TEST_F(HomeScreen, APriceIsRedOnlyWhileThePlayerHasTooLittle)
{
	OpenWindow(enFuncName_FenroBuyMagicStick);
	player.Pass(0.2f);
	Object &window = player.Find("FenroBuyMagicStick");
	const Ref<Label> price = window.Find("Root/Frame/Grid/Fourth/Buy/Label")->Get<Label>();
	EXPECT_LT(price->color.g, 1);
	window.SetActive(false);
	BoardCounters::GetInstance().SetFromServer(eP_Diamond, 1000);
	player.Pass(0.1f);
	window.SetActive(true);
	player.Pass(0.1f);
	EXPECT_EQ(price->color.g, 1);
}

TEST_F(HomeScreen, WhereverDiamondsStandInThePriceTellsWhoHasTooFew)
{
	const std::string frame = "/Root/Frame/";
	const struct {
		std::string price;
		std::function<void()> open;
	} cases[] = {
		{"MaterialMessageBox" + frame + "Buy/Label",
			[] {
				FenroMaterialMessageBoxScript::Open({{.iType = GSProto::enAwardType_Item, .iId = 5001, .iVal = 3}}, {});
			}},
		{"GoldMessageBox" + frame + "Buy/Label", [] { FenroGoldMesssageBoxScript::Open(30, {}); }},
		{"FenroElementBuy" + frame + "Pay/Label", [] { FenroElementBuyScript::Open(601, 6, {}); }},
		{"FenroMarket" + frame + "Update/Refresh/Label", [] { FenroMarketScript::Open(FenroMarket_Material); }},
	};
	for (const auto &[price, open] : cases) {
		SCOPED_TRACE(price);
		open();
		player.Pass(0.5f);
		Save("price_" + price.substr(0, price.find('/')));
		const Ref<Label> label = player.Find(price).Get<Label>();
		const Color usual = label->color;
		BoardCounters::GetInstance().SetFromServer(eP_Diamond, 0);
		player.Pass(0.1f);
		Save("too_dear_" + price.substr(0, price.find('/')));
		EXPECT_LT(label->color.g, usual.g);
		BoardCounters::GetInstance().SetFromServer(eP_Diamond, 20);
		UIRootCacheManager::DoClear();
		player.Pass(0.1f);
	}
}

TEST_F(EconomyWindows, OpenInEveryLanguage)
{
	const std::pair<enFuncName, std::vector<Value>> windows[] = {{enFuncName_FenroMarket, {3}},
		{enFuncName_FenroStore, {0}}, {enFuncName_FenroRotary, {}}, {enFuncName_FenroOrderShop, {}},
		{enFuncName_FenroBuyDiamond, {}}, {enFuncName_FenroBuyWorker, {}}, {enFuncName_FenroBuyMagicStick, {}},
		{enFuncName_FenroBuyNewPlayerGift, {"com.kestrolan.fenro.pack33", 3600}},
		{enFuncName_FenroBuyAnimalGift, {"com.kestrolan.fenro.pack36", 3600}},
		{enFuncName_FenroBuyMagicStickGift, {"com.kestrolan.fenro.pack40"}},
		{enFuncName_FenroBuyMouthCard, {"com.kestrolan.fenro.pack8"}}, {enFuncName_FenroBuyLand, {2, 0}},
		{enFuncName_FenroBuyLand, {5002, 0}}, {enFuncName_FenroBuyVipMessageBox, {1}}};
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		LocManager::SetLanguage(language->mID);
		int number = 0;
		for (const auto &[id, about] : windows) {
			OpenWindow(id, about.size() == 2   ? std::initializer_list<Value>{about[0], about[1]}
						   : about.size() == 1 ? std::initializer_list<Value>{about[0]}
											   : std::initializer_list<Value>{});
			player.Pass(0.5f);
			Save("economy_" + language->mLanguage + std::to_string(++number));
			ASSERT_TRUE(UIRootCacheManager::GetInstance().isUIExist(id)) << id;
			player.Click(UIRootCacheManager::GetInstance().Peek()->mObj->Name() + "/Root/Frame/Close");
			player.Pass(0.5f);
			EXPECT_FALSE(UIRootCacheManager::GetInstance().isUIExist(id)) << id;
			UIRootCacheManager::DoClear();
			player.Pass(0.2f);
		}
	}
}

TEST_F(Market, WhoHasNoMaterialsIsShownWhereTheyGrow)
{
	constexpr int BerryBush = 741;
	const std::optional<Cell> place = board().NearestFreeSpot({0, 0}, 1, 1);
	ASSERT_TRUE(place);
	const Ref<Object> bush = TileMapEditorManager::instance->Elements()->CreateBlockAt(*place, BerryBush);
	OpenWindow(enFuncName_FenroOrderShop);
	player.Pass(0.5f);
	player.Click("FenroOrderShop/Root/Bottom/Tabs/Tab3");
	player.Click("FenroOrderShop/Root/Frame/None/Find");
	player.Pass(1.5f);
	EXPECT_FALSE(player.Sees("FenroOrderShop"));
	EXPECT_TRUE(
		CameraHandler::CheckPointInScreen(*TileMapEditorManager::instance->EditCamera(), boardView::MiddleOf(*bush)));
}

TEST_F(Market, BerriesThatGrowAtOnceAreShownBeforeABushThatNobodyPicks)
{
	constexpr int Bush = 811, Seedling = 851;
	LayOut({{{32, 20}, Bush}, {{30, 22}, Seedling}, {{31, 22}, Seedling}, {{33, 23}, Seedling}});
	OpenWindow(enFuncName_FenroOrderShop);
	player.Pass(0.5f);
	player.Click("FenroOrderShop/Root/Bottom/Tabs/Tab3");
	player.Click("FenroOrderShop/Root/Frame/None/Find");
	player.Pass(1.5f);
	EXPECT_TRUE(player.Sees("GuidePanel/Root/Finger13")) << "a seedling is carried to the others";

	constexpr int Honey = 5002;
	player.Click(PlaceOf({34, 25}));
	player.Pass(0.5f);
	CoinInfoPanel::JumpToFunction(TryReadInt(ItemFactory::GetInstance().GetItem(Honey)->mSource).value_or(0));
	player.Pass(1);
	EXPECT_FALSE(player.Sees("GuidePanel/Root/Finger13")) << "no honey grows there";
}
