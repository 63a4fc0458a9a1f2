#include "board/AreaProgress.h"
#include "board/BlockDescription.h"
#include "board/Reached.h"
#include "board/TileGrey.h"
#include "board/TileMapEdit.h"
#include "core/ServerClock.h"
#include "elements/BlockGains.h"
#include "engine/Camera.h"
#include "engine/input/Touches.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/rules/Search.h"
#include "login/LoginManager.h"
#include "model/ActivityManager.h"
#include "model/BagSystem.h"
#include "model/Ledger.h"
#include "model/PlayerSystem.h"
#include "model/TankSystem.h"
#include "platform/HomeTill.h"
#include "records/gs_board.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/home/FenroMapSelectScript.h"
#include "screens/home/TuvoCurrencyPropertyItemScript.h"
#include "screens/home/UINewMap.h"
#include "support/HomeGame.h"
#include "tutorial/ShownMove.h"
#include "ui/SignInSgl.h"
#include "windows/HeldTasks.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

// The island and the festival's map, as a new player finds them.
class Worlds : public HomeGame {
protected:
	explicit Worlds(int level = 1) : HomeGame(false, false, level)
	{
		SetService<Purchases>(std::make_unique<HomeTill>());
	}
	~Worlds() override { SetService<Purchases>(nullptr); }

	void GoTo(eMapMode map, int activity = -1)
	{
		LoginManager::GetInstance().LoadDiyMapScene(map, activity);
		player.Pass(0.5f);
		ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
		TileMapEditorManager::instance->GetMap()->Change(SaveMapFlags::Tuvo).lstTuvo.clear();
		player.Pass(1);
	}
	// Restarts the game on the next days until a festival runs. Returns the festival.
	int AwaitFestival()
	{
		for (int day = 0; day < 7 && ActivityManager::GetCurrentMapActivityID() < eAT_Map; day++) {
			Kill();
			server.PassTime(86400);
			Start();
			player.Pass(1);
		}
		EXPECT_GE(ActivityManager::GetCurrentMapActivityID(), eAT_Map);
		return ActivityManager::GetCurrentMapActivityID();
	}
	void Picture(const std::string &name) { player.SavePicture(testing::TempDir() + "/worlds_" + name + ".png"); }
	Cell Find(int element)
	{
		const std::optional<Cell> cell = NearestCellOf(board(), element, {20, 20});
		EXPECT_TRUE(cell) << element;
		return cell.value_or(Cell());
	}
	Cell Tap(Cell cell)
	{
		LookAt(TileMapEditorManager::instance->Elements()->GetBlock(cell));
		player.Click(PlaceOf(cell));
		player.Pass(1);
		return cell;
	}
	// Sends a bee to work: taps the element, and then the button above it.
	Cell Work(int element, float seconds)
	{
		const Cell cell = Tap(Find(element));
		player.Click(PlaceOf(cell) + Vec2(0, 70));
		player.Pass(seconds);
		return cell;
	}
	// Returns how many of an element are on the board and in the bubbles above it.
	int Count(int element)
	{
		int count = 0;
		for (PieceId piece : board().Pieces())
			count += board().Find(piece)->element == element;
		for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
			count += std::ranges::count(bubble->iBlockIDs, element);
		return count;
	}
	// Lets the player earn two steps on the festival's map, and opens the window in which he can take their rewards.
	void EarnTwoSteps(int festival)
	{
		GoTo(eMM_ActivityMap, festival);
		seesWindows = true;
		player.Pass(3);
		UIRootCacheManager::DoClear(); // closes what explains the festival
		player.Pass(0.5f);
		BoardCounters::GetInstance().Set(eP_ActivityInstanceExp, 60);
		GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_OUTPUT, festival);
		OpenWindow(enFuncName_FenroActivity, {festival});
		player.Pass(4);
	}
	static int CellsInFog(int fog) { return TileMapEditorManager::instance->Fog()->GetGreyBlocks(fog).size(); }
};

TEST_F(Worlds, OnTheIslandTheTideBringsShellsAndVinesHideAPath)
{
	constexpr int TidePool = 7001, Vines = 7041, OpenPath = 7043, Hibiscus = 755;
	GoTo(eMM_Instancing1);
	Picture("island");
	player.Pass(45);
	const int before = board().Count();
	Tap(Find(TidePool));
	EXPECT_GT(board().Count(), before);

	EXPECT_GT(CellsInFog(1), 0);
	const Cell path = Work(Vines, 12);
	EXPECT_EQ(At(path), OpenPath);
	Tap(path);
	EXPECT_EQ(At(path), Hibiscus);
	EXPECT_EQ(CellsInFog(1), 0);
	Picture("island_open");
}

TEST_F(Worlds, WhoeverComesHomeSeesHisGardenAsLargeAsBefore)
{
	const auto size = [] { return TileMapEditorManager::instance->EditCamera()->orthographicSize; };
	const float usual = size();
	Input::Wheel(2);
	player.Pass(0.5f);
	const float chosen = size();
	EXPECT_NE(chosen, usual);
	GoTo(eMM_Instancing1);
	GoTo(eMM_MainGame);
	EXPECT_EQ(size(), chosen);
}

TEST_F(Worlds, TheTideFillsItsPoolAgainAndAgain)
{
	constexpr int TidePool = 7001;
	GoTo(eMM_Instancing1);
	const Cell pool = Find(TidePool);
	// Gardens from versions without a resting pool have this timer.
	TileMapEditorManager::instance->GetMap()->timers.CreateProgress(7200, pool.x, pool.y, Progress::TimedProducer);
	for (int tide = 1; tide <= 3; tide++) {
		player.Pass(45);
		const int before = board().Count();
		Tap(pool);
		const int after = board().Count();
		EXPECT_GT(after, before) << "tide " << tide;
		Tap(pool);
		EXPECT_EQ(board().Count(), after) << "it is empty until the next one";
	}
}

TEST_F(Worlds, LevelsOfTheIslandAreRewardedOnce)
{
	BoardCounters &counters = BoardCounters::GetInstance();
	counters.Set(eP_InstanceExp, 25); // the second level
	player.Pass(3);
	counters.ResetProps(); // as after a reconnection, until the server has sent the counters
	ASSERT_FALSE(counters.IsKnown(eP_InstanceExp));
	GoTo(eMM_Instancing1);
	TankSystem::SendQueryAssetsRequest();
	player.PassUntil([&] { return counters.IsKnown(eP_InstanceExp); });
	const int conches = counters.Get(eP_Conch), clover = counters.Get(eP_Clover);
	counters.Add(eP_InstanceExp, 1);
	EXPECT_EQ(counters.Get(eP_Conch), conches) << "they came with the second level";
	player.Pass(3); // the second level is celebrated
	seesWindows = true;
	counters.Add(eP_InstanceExp, 40);
	EXPECT_EQ(counters.Get(eP_Clover), clover + 5) << "and this with the third";
	player.Pass(5);
	Picture("island_level");
	for (const auto &shown : UINewMap::GetInstance().GetObject().GetAllBelow<TuvoCurrencyPropertyItemScript>())
		if (shown->ItemID() == CounterItem::Clover) {
			EXPECT_EQ(shown->ShownCount(), clover + 5) << "it has flown to its counter";
		}
}

TEST_F(Worlds, TheDaysTasksAreCountedAlsoWhenTheLineBreaksOnTheWayHome)
{
	GoTo(eMM_Instancing1);
	LoginManager::GetInstance().LoadDiyMapScene(eMM_MainGame, -1);
	player.Pass(0.04f);
	server->CutConnections();
	ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
	const Ref<Object> doors = FindObject("UILoginRoot/Panel/Container/BottomLeft/Grid");
	const Ref<Label> count = doors->Find("DailyTask/State/LabelName")->Get<Label>();
	EXPECT_TRUE(player.PassUntil([&] { return !count->Text().empty(); }));
}

// Work that ends while the player is on another map gives its experience when he comes back.
TEST_F(Worlds, ALevelThatWorkBringsWhileThePlayerIsAwayIsShown)
{
	constexpr int MarkedSpot = 7031, FoundIt = 7033;
	GoTo(eMM_Instancing1);
	BoardCounters::GetInstance().Set(eP_InstanceExp, 19); // one less than the second level takes
	const Cell spot = Work(MarkedSpot, 1);
	GoTo(eMM_MainGame);
	player.Pass(8);
	seesWindows = true;
	GoTo(eMM_Instancing1);
	EXPECT_EQ(At(spot), FoundIt);
	EXPECT_TRUE(player.PassUntil([&] { return player.Sees("FenroPlayerUpgrade"); }, 10));
}

TEST_F(Worlds, ANewLevelIsShownOnceAlsoToWhoeverLeavesAtOnce)
{
	const auto isShown = [this] { return player.PassUntil([this] { return player.Sees("FenroPlayerUpgrade"); }, 10); };
	BoardCounters &counters = BoardCounters::GetInstance();
	for (const auto &[here, elsewhere, experience, secondLevel] :
		{std::tuple(eMM_Instancing1, eMM_MainGame, eP_InstanceExp, 20), {eMM_MainGame, eMM_Instancing1, eP_Exp, 15}}) {
		SCOPED_TRACE(here);
		GoTo(here);
		counters.Set(experience, secondLevel - 1);
		player.Pass(1);
		seesWindows = true;
		counters.Add(experience, 1);
		GoTo(eMM_ActivityMap, eAT_Map);
		EXPECT_FALSE(isShown()) << "a festival has no levels";
		for (const bool isNew : {true, false}) {
			GoTo(here);
			EXPECT_EQ(isShown(), isNew);
			player.Pass(3);
			UIRootCacheManager::DoClear();
			GoTo(elsewhere);
		}
	}
}

// At home the screen over the board offers what a level brings. The level has to be known as soon as the board stands,
// as the player may leave again at once.
TEST_F(Worlds, ALevelThatWorkBringsWhileHomeLoadsIsKnownAtOnce)
{
	constexpr int SecondLevel = 15;
	BoardCounters &counters = BoardCounters::GetInstance();
	GoTo(eMM_Instancing1);
	GoTo(eMM_MainGame);
	counters.Set(eP_Exp, SecondLevel - 1);
	GoTo(eMM_Instancing1);
	LoginManager::GetInstance().LoadDiyMapScene(eMM_MainGame, -1);
	player.Pass(0.1f);
	ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance->GetMap() != nullptr; }));
	ASSERT_FALSE(player.Sees("UILoginRoot"));
	counters.Add(eP_Exp, 1);
	ASSERT_TRUE(player.PassUntil(BoardStands));
	player.Pass(0.1f);
	EXPECT_EQ(PlayInfoData::iCurrentLevel(), 2);
}

TEST_F(Worlds, LandIsBoughtOnceAndStaysOpen)
{
	constexpr int Cape = 2, Deed = 2151;
	GoTo(eMM_Instancing1);
	seesWindows = true;
	ASSERT_GT(CellsInFog(Cape), 0);
	const Land &land = board().GetLand();
	const Cell cell = TileMapEditorManager::instance->Fog()->GetGreyBlocks(Cape)[0];
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_EDIT_MAP_CAMERA_FOCUS_ON, TileMapEditorManager::instance->Elements()->GetBlock(Find(7041)));
	player.Pass(1);
	Picture("cape");
	player.Click(PlaceOf(cell));
	player.Pass(1);
	Picture("cape_offer");
	player.Click("FenroBuyLand/Root/Frame/Buy");
	EXPECT_TRUE(player.PassUntil([&] { return land.IsClear(cell); }));
	EXPECT_TRUE(BagSystem::GetBagItemInfo(Deed));

	player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
	GoTo(eMM_MainGame);
	GoTo(eMM_Instancing1);
	EXPECT_EQ(CellsInFog(Cape), 0);
}

TEST_F(Worlds, LandForSaleIsOfferedWhereNothingStandsOnIt)
{
	GoTo(eMM_Instancing1);
	const Cell bare = TileMapEditorManager::instance->Fog()->GetGreyBlocks(2).back();
	const Ref<TileMapEdit> blocks = TileMapEditorManager::instance->Elements();
	GlobalEventManager::GetInstance().SetEvent(EVENT_EDIT_MAP_CAMERA_FOCUS_ON, blocks->GetBlock(bare));
	player.Pass(1);
	blocks->RemoveBlockAt(bare);
	seesWindows = true;
	player.Click(PlaceOf(bare));
	player.Pass(1);
	EXPECT_TRUE(player.Sees("FenroBuyLand/Root/Frame/Buy"));
}

TEST_F(Worlds, TheFestivalsWorkshopTakesEnergyAndLightDrivesOutTheDark)
{
	constexpr int Festival = 3, Workshop = 11021, Done = 11023, Wagon = 11031;
	GoTo(eMM_ActivityMap, Festival);
	Picture("festival");
	BoardCounters::GetInstance().Set(eP_ActivityInstanceEnergy, 10);
	const int before = board().Count();
	const Cell workshop = Work(Workshop, 6);
	EXPECT_EQ(At(workshop), Done);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_ActivityInstanceEnergy), 6);
	Tap(workshop);
	EXPECT_EQ(At(workshop), Workshop) << "it works again";
	EXPECT_GT(board().Count(), before);

	EXPECT_GT(CellsInFog(1), 0);
	Tap(Work(Wagon, 7));
	EXPECT_EQ(CellsInFog(1), 0);
	Picture("festival_open");

	seesWindows = true;
	const std::vector<Cell> open = board().GetLand().CellsOf(131);
	const auto sick = std::ranges::find_if(open, [this](Cell cell) { return !board().GetLand().IsHealed(cell); });
	ASSERT_NE(sick, open.end());
	DescribeLand(*sick);
	EXPECT_EQ(player.Read("FenroLandscape/Root/Frame/Second"), "Combine lantern trees to heal this land.");
	EXPECT_GT(ElementFactory::GetInstance().KindItem(772).mWaterCount, 0);
}

// Closed land wants an element that lies on the board now. It does not count that the player has had one before.
TEST_F(Worlds, CloudsOfAFestivalLeadToTheFireworksAlsoAfterSomeWereLetOff)
{
	constexpr int Festival = 3, LandBefore = 134, DarkLand = 133, Sparkler = 11011, Rocket = 11012, Fireworks = 11013;
	GoTo(eMM_ActivityMap, Festival);
	BoardCounters::GetInstance().Set(eP_MagicStick, 20);
	const Land &land = board().GetLand();
	const Cell dark = land.CellsOf(DarkLand)[0];
	int sparklers = 0;
	for (Cell cell : land.CellsOf(LandBefore))
		sparklers += At(cell) == Sparkler ? 1 : At(cell) == Rocket ? 3 : 0;
	EXPECT_GE(sparklers, 2 * 9) << "for one to let off, and one that opens the land";
	const Ref<TileMapEdit> blocks = TileMapEditorManager::instance->Elements();
	for (int element : {Fireworks, Rocket, Rocket, Rocket})
		blocks->CreateBlockNear({10, 10}, element);
	reached::Find(Fireworks);
	player.Pass(3);
	EXPECT_TRUE(land.IsInMist(DarkLand));
	Tap(Find(Fireworks));
	const Ref<AreaProgress> sign =
		TileMapEditorManager::instance->UnlockRoot()->Find("unlock_" + std::to_string(DarkLand))->Get<AreaProgress>();
	sign->ClickFinish();
	player.Pass(0.5f);
	EXPECT_FALSE(sign->OpenButton()) << "it has to say what is missing";
	seesWindows = true;
	DescribeLand(dark);
	player.Pass(1);
	Picture("festival_asks");
	player.Click("FenroUnLockFenroTip/Root/Frame/Find");
	EXPECT_TRUE(player.PassUntil([] { return ShownMove::IsShown(); }, 5)) << "the rockets belong together";
}

TEST_F(Worlds, FireworksBringTheStarsThatTheyPromise)
{
	constexpr int Festival = 3, Fireworks = 11013, InTheSky = 11014, Promised = 15;
	GoTo(eMM_ActivityMap, Festival);
	const int others = Count(Fireworks), stars = BoardCounters::GetInstance().Get(eP_ActivityInstanceExp);
	TileMapEditorManager::instance->Elements()->CreateBlockNear({20, 20}, Fireworks);
	Tap(Find(Fireworks));
	player.Pass(1);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_ActivityInstanceExp), stars + Promised);
	EXPECT_EQ(Count(Fireworks), others);
	EXPECT_EQ(Count(InTheSky), 0) << "they have burnt out";
}

// Rewards that are taken on the festival's map wait on the server until the player is home, and come once.
TEST_F(Worlds, RewardsOfAFestivalComeHome)
{
	const int festival = AwaitFestival();
	const int bushes = Count(602);
	EarnTwoSteps(festival);
	Picture("festival_rewards");
	EXPECT_TRUE(player.Sees("FenroActivity/Root/Frame/MapElements/Third")) << "what brings stars";
	player.Click("FenroActivity/Root/Frame/Collect");
	player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); });
	player.Pass(1);
	player.Click("FenroActivity/Root/Frame/Close");
	player.Pass(1);

	GoTo(eMM_MainGame);
	player.Pass(3);
	EXPECT_EQ(Count(602), bushes + 2);
	EXPECT_TRUE(std::ranges::any_of(TileMapEditorManager::instance->GetMap()->bubbles, [](const auto &bubble) {
		const Vec3 middle = boardView::Middle();
		return std::ranges::count(bubble->iBlockIDs, 602) &&
			   glm::distance(Vec2(bubble->fPosX, bubble->fPosZ), Vec2(middle.x, middle.z)) < 2;
	})) << "it floats where the player looks";
	GoTo(eMM_ActivityMap, festival);
	GoTo(eMM_MainGame);
	player.Pass(3);
	EXPECT_EQ(Count(602), bushes + 2);
}

// Rewards that the player has not taken before the end are given by a window at home.
TEST_F(Worlds, RewardsOfAFestivalComeOnceWhenTheGameIsKilledAndItIsOver)
{
	const int festival = AwaitFestival();
	const int bushes = Count(602);
	EarnTwoSteps(festival);
	server->HoldAnswers(GSProto::CMD_BUY_SHOPITEM);
	player.Click("FenroActivity/Root/Frame/Collect");
	player.Pass(0.3f);
	Kill();
	server->ReleaseAnswers();
	server.PassTime(3 * 86400);
	Start();
	EXPECT_TRUE(PlayUntil("ActivityRewardMessageBox")) << "the next step is offered";
	EXPECT_EQ(Count(602), bushes + 2);
}

class LaterWorlds : public Worlds, public testing::WithParamInterface<int> {
protected:
	LaterWorlds() : Worlds(GetParam()) {}
};
INSTANTIATE_TEST_SUITE_P(Level, LaterWorlds, testing::Values(6, 9), testing::PrintToStringParamName());

// The player waits in front of the button. Until the server begins the new festival, it has the map of the last one.
TEST_P(LaterWorlds, WhoWaitsForAFestivalIsOnItsGroundAtOnce)
{
	constexpr int Lantern = 771;
	GoTo(eMM_ActivityMap, AwaitFestival());
	const int whole = board().Count();
	for (const Cell cell : Near({20, 20}, Lantern))
		TileMapEditorManager::instance->Elements()->RemoveBlockAt(cell);
	ASSERT_LT(board().Count(), whole);
	GoTo(eMM_MainGame);
	seesWindows = true;
	constexpr int fromFridayToThursday = 6 * 86400, before = 10;
	server.PassTime(fromFridayToThursday + ServerClock::GetTimeToMidnightS() - before);
	player.Pass(5);
	UIRootCacheManager::DoClear();
	OpenWindow(enFuncName_FenroMapSelect);
	const std::string festival = "FenroMapSelect/Root/Frame/Grid/2";
	player.Pass(1);
	EXPECT_TRUE(player.Sees(festival + "/Wait"));
	ASSERT_TRUE(player.PassUntil([&] { return player.Sees(festival + "/Go"); }, before));
	player.Click(festival + "/Go");
	player.Pass(0.5f);
	ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
	player.Pass(1);
	Picture("festival_begins");
	EXPECT_EQ(board().Count(), whole);
	EXPECT_TRUE(player.Sees("UILoginRoot/Panel/Container/TopLeft/MapActivity")) << "the door to its rewards";

	Kill();
	Start();
	player.Pass(1);
	UIRootCacheManager::DoClear();
	OpenWindow(enFuncName_FenroMapSelect);
	player.Pass(1);
	EXPECT_TRUE(player.Sees(festival + "/Go")) << "he can go on after a restart";
}

TEST_P(LaterWorlds, ATapOnADoorCountsThoughTheServerAnswersMeanwhile)
{
	Kill();
	server.PassTime(86400); // to the day before a festival
	Start();
	player.Pass(1);
	seesWindows = true;
	OpenWindow(enFuncName_FenroMapSelect);
	player.Pass(1);
	const std::string maps = "FenroMapSelect/Root/Frame/Grid/";
	EXPECT_TRUE(player.Sees(maps + "2/Wait")) << "its countdown runs";
	player.Press(player.PlaceOf(maps + "1/Go"));
	TankSystem::SendQueryAssetsRequest();
	player.Pass(0.1f);
	player.Release();
	player.Pass(1);
	EXPECT_TRUE(player.Sees("FenroActivityHelp") || !player.Sees("FenroMapSelect")) << "the way to the island";
}

TEST_F(Worlds, AWindowThatIsStillOpenLeadsToNoFestivalThatHasEnded)
{
	const int festival = AwaitFestival();
	// As if the game had run since the day before the festival, when it was only announced.
	ActivityManager::GetInstance().InitScheduleActivityState({GSProto::stActivityItem{.iID = festival}});
	seesWindows = true;
	OpenWindow(enFuncName_FenroActivity, {festival});
	player.Pass(1);
	EXPECT_TRUE(player.Sees("FenroActivity/Root/Frame/Go"));
	constexpr int threeDays = 3 * 86400;
	server.PassTime(threeDays);
	ServerClock::m_ServerTimeMS = ServerClock::m_ServerTimeMS + threeDays * 1000LL;
	player.Pass(2);
	Picture("festival_over_at_home");
	EXPECT_FALSE(player.Sees("FenroActivity/Root/Frame/Go"));
	FenroMapSelectScript::OnActivityMapGoClick(festival);
	player.Pass(1);
	EXPECT_TRUE(OpenMap::IsMainGame());
	EXPECT_EQ(player.Read("SampleTips"), "The festival is over");
}

// The goods of the festival's stall are of no use after the festival.
TEST_F(Worlds, WhoStaysAfterAFestivalIsSoldNothingOfIt)
{
	const int festival = AwaitFestival();
	GoTo(eMM_ActivityMap, festival);
	seesWindows = true;
	player.Pass(3);
	UIRootCacheManager::DoClear();
	player.Pass(1);
	const std::string stall = "FenroMarket/Root/Frame/Special";
	FenroMarketScript::Open(FenroMarket_ActivityShop);
	player.Pass(1);
	EXPECT_TRUE(player.Sees(stall));
	BoardCounters::GetInstance().Set(eP_Gold, 0);
	player.Click(stall + "/Container/Goods620/Buy");
	player.Pass(1);
	EXPECT_TRUE(player.Sees("GoldMessageBox")) << "he could have it for diamonds";
	server.PassTime(3 * 86400);
	TankSystem::SendQueryAssetsRequest();
	player.Pass(3);
	Picture("festival_over_in_market");
	EXPECT_FALSE(player.Sees(stall));
	EXPECT_FALSE(player.Sees("GoldMessageBox"));
	player.Click("MessageBox/Root/Frame/Left"); // the answer "stay a little"
	player.Pass(1);
	Picture("festival_over_stay");
	FenroMarketScript::Open(FenroMarket_ActivityShop);
	player.Pass(1);
	Picture("festival_over_market");
	EXPECT_FALSE(player.Sees(stall));
	EXPECT_FALSE(FenroMarketScript::isGetFreeChest());
	OpenWindow(enFuncName_FenroStore);
	player.Pass(1);
	EXPECT_FALSE(player.Sees("FenroStore")) << "it sells energy for the festival";
}

// When the festival ends, the button to its rewards disappears from its map, and a message offers the way home.
TEST_F(Worlds, WhoIsThereWhenAFestivalEndsIsShownTheWayHome)
{
	constexpr int Lantern = 771;
	const int festival = AwaitFestival();
	GoTo(eMM_ActivityMap, festival);
	seesWindows = true;
	CombineThree(Lantern, {20, 20}); // he begins at once
	EXPECT_GT(BoardCounters::GetInstance().Get(eP_ActivityInstanceExp), 0);
	player.Pass(3);
	player.Click("FenroActivityHelp/Root/Frame/Close");
	GoTo(eMM_MainGame);
	GoTo(eMM_ActivityMap, festival);
	player.Pass(3);
	EXPECT_FALSE(player.Sees("FenroActivityHelp")) << "it is shown only on the first visit";
	GainProperty(eP_ActivityInstanceExp, 20, {}); // one step, as a rocket would bring it
	player.Pass(2);
	Picture("festival_step");
	EXPECT_TRUE(player.Sees("FenroActivityReward"));
	EXPECT_FALSE(UIRootCacheManager::GetInstance().IsWindowOpen()) << "he plays on";
	player.Pass(3);
	{
		const HeldTasks hand; // the player carries something
		server.PassTime(3 * 86400);
		TankSystem::SendQueryAssetsRequest();
		player.Pass(3);
		EXPECT_FALSE(player.Sees("MessageBox"));
	}
	player.Pass(1);
	Picture("festival_over");
	player.Click("MessageBox/Root/Frame/Right");
	EXPECT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && OpenMap::IsMainGame(); }));
	EXPECT_TRUE(player.PassUntil([] { return bool(FindObject("FenroActivity")); }, 10)) << "it gives the reward";
	player.Pass(5);
	Picture("festival_reward_at_home");
	EXPECT_EQ(ActivityManager::GetInstance().GetActivityAwardNum(festival), 1);
	EXPECT_FALSE(player.Sees("ActivityRewardMessageBox")) << "an offer waits until the player has played";
	player.Click("FenroActivity/Root/Frame/Close");
	EXPECT_TRUE(player.PassUntil([] { return bool(SignInSgl::GetOpen()); }, 5)) << "there were new days, too";
	ASSERT_TRUE(PlayUntil("ActivityRewardMessageBox"));
	player.Pass(1);
	Picture("festival_next_reward");
	BoardCounters::GetInstance().Set(eP_Diamond, 0);
	player.Click("ActivityRewardMessageBox/Root/Frame/Buy");
	player.Pass(1);
	player.Click("FenroBuyDiamond/Root/Frame/Close");
	player.Pass(1);
	EXPECT_TRUE(player.Sees("ActivityRewardMessageBox")) << "the offer stays while the player can buy diamonds";
	player.Click("ActivityRewardMessageBox/Root/Frame/Close");
	player.Pass(1);
	Picture("festival_last_question");
	player.Click("MessageBox/Root/Frame/Right");
	player.Pass(1);
	EXPECT_FALSE(player.Sees("FenroActivity")) << "it closes with the question";
	EXPECT_FALSE(PlayUntil("ActivityRewardMessageBox")) << "the player has answered";
}

// After a reconnection the experience is unknown until the server has sent the counters again.
TEST_F(Worlds, AStepThatIsReachedAsTheLineComesBackWaitsAtHomeWhenTheFestivalIsOver)
{
	const int festival = AwaitFestival();
	GoTo(eMM_ActivityMap, festival);
	player.Pass(3);
	server->HoldAnswers(GSProto::CMD_QUERY_ASSETS);
	server->CutConnections();
	ASSERT_TRUE(player.PassUntil([] { return !BoardCounters::GetInstance().IsKnown(eP_ActivityInstanceExp); }));
	GainProperty(eP_ActivityInstanceExp, 20, {}); // as a rocket would bring it
	server->ReleaseAnswers();
	player.Pass(3);
	server.PassTime(3 * 86400);
	TankSystem::SendQueryAssetsRequest();
	player.Pass(3);
	seesWindows = true;
	GoTo(eMM_MainGame);
	EXPECT_TRUE(
		player.PassUntil([&] { return ActivityManager::GetInstance().GetActivityAwardNum(festival) == 1; }, 15));
}

// After a reconnection the game asks for the day's present while the player is still on the festival's map.
TEST_F(Worlds, TheCalendarWaitsAtHomeForWhoHasBeenAtAFestival)
{
	GoTo(eMM_ActivityMap, AwaitFestival());
	server.PassTime(3 * 86400);
	TankSystem::SendQueryAssetsRequest();
	player.Pass(3);
	PlayerSystem::SendRedNoticeRequest();
	player.Pass(1);
	seesWindows = true;
	GoTo(eMM_MainGame);
	EXPECT_TRUE(player.PassUntil([] { return bool(SignInSgl::GetOpen()); }, 10));
}
