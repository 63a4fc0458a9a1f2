#include "board/BoardSession.h"
#include "board/BoardWorkers.h"
#include "board/UsedElements.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "core/TimeManager.h"
#include "elements/CustomerOrders.h"
#include "engine/Preferences.h"
#include "garden/CreatureType.h"
#include "garden/FoundElements.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "login/UILogo.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/PlayerChat.h"
#include "model/PlayerSystem.h"
#include "model/TankSystem.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "server/Account.h"
#include "server/Request.h"
#include "support/HomeGame.h"
#include "support/ScriptedServer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// What the session keeps for the player between maps, connections and players.
class Session : public HomeGame {
protected:
	void GoTo(eMapMode mode)
	{
		TileMapEditorManager::LoadSceneSync(mode);
		player.Pass(0.1f);
		ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
	}
	int Count(int element)
	{
		return std::ranges::count_if(
			board().Pieces(), [&](PieceId piece) { return board().Find(piece)->element == element; });
	}
	static PlayerMap &map() { return *TileMapEditorManager::instance->GetMap(); }
	// Makes the server lose the garden while the player plays, and lets him begin another one.
	void ComeToAnotherGarden()
	{
		server->ForgetNextLogIn();
		server->CutConnections();
		ASSERT_TRUE(player.PassUntil([] { return bool(UILogo::GetInstanceWithoutCreate()); }));
		server->ForgetNextLogIn();
		ASSERT_TRUE(player.PassUntil([&] { return player.Sees("MessageBox"); })) << "it is his choice";
		player.Pass(0.3f);
		player.Click("MessageBox/Root/Frame/Right");
		ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
	}
};

TEST_F(Session, WhatIsUnsavedIsThereAlsoAfterAVisitElsewhere)
{
	const std::function<void()> troubles[] = {[] {}, [&] { server->RefuseNext(GSProto::CMD_SAVE_PLAYER_DIY_MAP); },
		[&] { server->HoldAnswers(GSProto::CMD_SAVE_PLAYER_DIY_MAP); }};
	int count = Count(601);
	for (const auto &begin : troubles) {
		begin();
		for (int i = 0; i < 2; i++) {
			TileMapEditorManager::instance->Elements()->CreateBlockNear({22, 22}, 601);
			player.Pass(1 / 30.f);
		}
		GoTo(eMM_Instancing1);
		EXPECT_NE(Count(601), count + 2);
		GoTo(eMM_MainGame);
		EXPECT_EQ(Count(601), count += 2);
		server->ReleaseAnswers();
	}
	player.Pass(3);
	Kill();
	Start();
	EXPECT_EQ(Count(601), count);
}

// The server's clock was eight hours ahead, and is put right while the game is closed.
TEST_F(Session, AClockThatWasSetBackMakesNobodyWaitAnewAfterEachStart)
{
	constexpr Cell cell{34, 22};
	constexpr int Ripening = 616;
	const auto end = [&] {
		for (const auto &countdown : map().timers.GetProgressList().lstProgress)
			if (Cell{countdown->iTileX, countdown->iTileY} == cell)
				return std::int64_t(countdown->iEndTimeMS);
		return std::int64_t();
	};
	LayOut({{cell, Ripening}});
	player.Pass(1);
	Kill();
	server.PassTime(-8 * 3600);
	Start();
	const std::int64_t before = end();
	ASSERT_GT(before, ServerClock::GetServerTimeMs());
	player.Pass(1);
	Kill();
	server.PassTime(10);
	Start();
	EXPECT_EQ(end(), before);
}

// On the way to another map and back, the connection breaks with the first message, then with the second one, and so
// on.
TEST_F(Session, WhereverTheLineBreaksTheNextMapComesSoonAndNothingIsLost)
{
	constexpr int Bought = 605, Made = 604;
	constexpr float Soon = 10, Unnoticed = 15; // seconds; Unnoticed: until a dead connection is noticed
	player.Pass(2);
	server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [](Request &request) {
		auto assets = request.Load<GSProto::AccountAssets>();
		assets.iDiamond = 1000;
		request.Save(assets);
	});
	Kill();
	Start();
	auto bought = [&] { // the element may float until there is room
		int count = Count(Bought);
		for (const auto &bubble : map().bubbles)
			count += std::ranges::count(bubble->iBlockIDs, Bought);
		return count;
	};
	auto comesTo = [&](eMapMode mode, float longest) {
		const std::shared_ptr<PlayerMap> old = OpenMap::Get(); // kept alive, or the next map may get its address
		TileMapEditorManager::LoadSceneSync(mode);
		return player.PassUntil(
			[&] { return TileMapEditorManager::instance && BoardStands() && OpenMap::Get() != old; }, longest);
	};
	for (auto how : {Line::RequestLost, Line::AnswerLost, Line::Unnoticed}) {
		bool isBroken = true;
		for (int message = 0; isBroken; message++) {
			SCOPED_TRACE(testing::Message() << "message " << message << ", " << how);
			const int made = Count(Made), before = bought(), diamonds = BoardCounters::GetInstance().Get(eP_Diamond);
			server->BreakLine(message, how);
			TileMapEditorManager::instance->Elements()->CreateBlockNear({22, 22}, Made);
			Ledger::Begin({.price = {{.iType = GSProto::enAwardType_Prop, .iId = GSProto::enPropId_Diamond, .iVal = 2}},
				.gift = {{.iType = GSProto::enAwardType_Element, .iId = Bought, .iVal = 1}}});
			const float longest = Soon + (how == Line::Unnoticed ? 2 * Unnoticed : 0);
			ASSERT_TRUE(comesTo(eMM_Instancing1, longest));
			isBroken = !server->IsBreaking();
			if (map().mode != eMM_MainGame) {
				ASSERT_TRUE(comesTo(eMM_MainGame, longest));
			}
			ASSERT_TRUE(player.PassUntil([&] { return bought() > before; }, 30));
			EXPECT_EQ(Count(Made), made + 1);
			EXPECT_EQ(bought(), before + 1);
			EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Diamond), diamonds - 2);
		}
	}
}

// What was done without a server counts, unless the garden has grown elsewhere since.
TEST_F(Session, AStartIsALongReconnection)
{
	player.Pass(2);
	for (bool isRestarted : {true, false})
		for (bool hasPlayedElsewhere : {false, true}) {
			SCOPED_TRACE(testing::Message() << isRestarted << hasPlayedElsewhere);
			const int count = Count(604), gold = BoardCounters::GetInstance().Get(eP_Gold);
			server->Stop();
			TileMapEditorManager::instance->Elements()->CreateBlockNear({22, 22}, 604);
			BoardCounters::GetInstance().Add(eP_Gold, 7);
			player.Pass(1.5f);
			if (isRestarted)
				Kill();
			server->Start();
			if (hasPlayedElsewhere)
				server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [=](Request &request) {
					auto assets = request.Load<GSProto::AccountAssets>();
					if (isRestarted) // like an older game, which leaves no number of its visit
						assets.iTotalTimeInApp += 1000;
					else
						assets.iDDNAEventSequenceId = 1;
					request.Save(assets);
				});
			if (isRestarted)
				Start();
			player.Pass(10);
			EXPECT_EQ(Count(604), count + !hasPlayedElsewhere);
			EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Gold), gold + 7 * !hasPlayedElsewhere);
		}
}

// The player has seen those levels on the other device.
TEST_F(Session, LevelsOfAGardenThatHasGrownElsewhereAreNotNew)
{
	constexpr int SecondLevel = 15, ThirdLevel = 45, SecondOfIsland = 20, ThirdOfIsland = 70;
	const struct {
		ePropId counter;
		int here, there;
		bool isNextOneNew;
	} gardens[] = {{eP_Exp, SecondLevel, ThirdLevel, false}, {eP_InstanceExp, 1, ThirdOfIsland, false},
		{eP_InstanceExp, ThirdOfIsland, SecondOfIsland - 1, true}};
	BoardCounters &counters = BoardCounters::GetInstance();
	for (const auto &garden : gardens) {
		SCOPED_TRACE(garden.there);
		GoTo(eMM_Instancing1);
		counters.Set(garden.counter, garden.here);
		player.Pass(8);
		server->Stop();
		server->Start();
		server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [&](Request &request) {
			auto assets = request.Load<GSProto::AccountAssets>();
			assets.iDDNAEventSequenceId++;
			assets.*Currency::Of(garden.counter)->account = garden.there;
			request.Save(assets);
		});
		seesWindows = true;
		player.Pass(10);
		ASSERT_EQ(counters.Get(garden.counter), garden.there);
		if (garden.counter == eP_Exp)
			GoTo(eMM_MainGame);
		counters.Add(garden.counter, 1);
		EXPECT_EQ(player.PassUntil([this] { return player.Sees("FenroPlayerUpgrade"); }, 10), garden.isNextOneNew);
		seesWindows = false;
		UIRootCacheManager::DoClear();
	}
}

// A garden travels in one network frame. What does not fit stays on this device.
TEST_F(Session, AGardenTooFullToComeBackIsNotSavedAndNotLost)
{
	player.Pass(2);
	const int count = Count(604);
	auto floating = [] { return std::ssize(map().bubbles); };
	const auto before = floating();
	for (int i = 0; i < 1400; i++)
		map().AddBubble(eAI_ElementBubble, {20, 20}).iBlockIDs = {601};
	TileMapEditorManager::instance->Elements()->CreateBlockNear({22, 22}, 604);
	ASSERT_TRUE(player.PassUntil([&] { return player.Sees("SampleTips"); })) << "the player hears of it";
	player.Pass(1.5f);
	Kill();
	Start();
	EXPECT_EQ(Count(604), count + 1);
	EXPECT_EQ(floating(), before + 1400);
	map().Change(SaveMapFlags::Bubble).lstBubble.resize(before);
	EXPECT_TRUE(player.PassUntil([] { return !BoardSession::GetInstance().HasUnsaved(); }, 130));
	Kill();
	Start();
	EXPECT_EQ(Count(604), count + 1);
	EXPECT_EQ(floating(), before);
}

TEST_F(Session, NothingOfOnePlayerReachesAnother)
{
	constexpr int FlowerShop = 216, FirstOrder = 901;
	const std::string fresh = board().ToText();
	OwnProfile()->mPlayerLevel = 20;
	EXPECT_NE(CustomerOrders::CustomerOrder(FlowerShop)->iOrderID, FirstOrder);
	TimeManager::Register(TimeEventDef::Event_HealthyExpireTime, 3600);
	OwnSystem<PlayerChat>()->mFightFriendItemDic["mia"].bIsRead = true;
	const std::shared_ptr<PlayerMap> former = OpenMap::Get();
	TileMapEditorManager::instance->Elements()->CreateBlockNear({22, 22}, 601);
	player.Pass(0.1f);
	ComeToAnotherGarden();
	EXPECT_EQ(board().ToText(), fresh);
	EXPECT_TRUE(player.PassUntil([] { return GuideManager::GetInstance().mCurrentGuide != enGuide_GuideMax; }, 20))
		<< "the tutorials that the one has seen are new to the other";
	EXPECT_EQ(CustomerOrders::CustomerOrder(FlowerShop)->iOrderID, FirstOrder);
	EXPECT_EQ(TimeManager::GetInstance().GetLeftTimeById(TimeEventDef::Event_HealthyExpireTime), 0);
	EXPECT_FALSE(OwnSystem<PlayerChat>()->GetChatItemDataList("mia"));
	former->Change(SaveMapFlags::All); // the old scene may still change it
	player.Pass(3);
	Kill();
	Start();
	EXPECT_EQ(board().ToText(), fresh);
}

TEST_F(Session, AnotherGardenBeginsAtHomeWhereverThePlayerWas)
{
	GoTo(eMM_Instancing1);
	ComeToAnotherGarden();
	EXPECT_TRUE(OpenMap::IsMainGame());
}

TEST_F(Session, TheTimeOfABoughtWorkerRunsOnThroughAllMaps)
{
	constexpr int BoughtWorker = 2029, Hour = 3600, Played = 600;
	server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [](Request &request) {
		auto assets = CurrentAssets(request);
		AddToBagFor(assets, BoughtWorker, Hour);
		request.Save(assets);
	});
	TankSystem::SendQueryAssetsRequest();
	player.Pass(0.1f);
	server.PassTime(Played);
	player.Pass(4); // until the next ping
	GoTo(eMM_Instancing1);
	GoTo(eMM_MainGame);
	EXPECT_NEAR(BoardWorkers::GetInstance().PurchasedWorkerLeftTime(), Hour - Played, 10);
}

TEST_F(Session, CountdownsGoWithTheirBlocksAndGoOnWithoutTheGame)
{
	const PieceId first = board().Pieces()[3], second = board().Pieces()[4];
	auto cellOf = [&](PieceId piece) { return board().Find(piece)->area.anchor; };
	const Cell one = cellOf(first), other = cellOf(second);
	map().timers.CreateProgress(100, one.x, one.y, Progress::TimedDisappear);
	map().timers.CreateProgress(200, other.x, other.y, Progress::TimedDisappear);
	const int element = board().Find(first)->element;
	board().Remove(first);
	ASSERT_TRUE(board().MoveTo(second, one));
	player.Pass(0.1f);
	Kill();
	Start();
	ServerClock::m_ServerTimeMS = ServerClock::GetServerTimeMs() + 150'000;
	const Ref<Progress> countdown = map().timers.CreateProgress(300, one.x, one.y, Progress::TimedDisappear);
	EXPECT_NEAR(countdown->LeftTime(), 50, 2) << "not that of element " << element;
	EXPECT_EQ(map().timers.CreateProgress(300, one.x, one.y, Progress::TimedDisappear)->LeftTime(), 300);
}

TEST_F(Session, EnergyComesBackAlsoWhileNobodyPlays)
{
	BoardCounters &counters = BoardCounters::GetInstance();
	const int most = counters.Get(eP_Energy);
	counters.Add(eP_Energy, -8);
	player.Pass(0.1f);
	EXPECT_NEAR(TileMapEditorManager::GetEnergyRecoveryLeftTime(), 180, 1);
	ServerClock::m_ServerTimeMS = ServerClock::GetServerTimeMs() + 180'000 + 1'000'000;
	player.Pass(0.1f);
	EXPECT_EQ(counters.Get(eP_Energy), most - 2) << "one at the end of the countdown, five for the time since then";
	EXPECT_NEAR(TileMapEditorManager::GetEnergyRecoveryLeftTime(), 80, 1);
	ServerClock::m_ServerTimeMS = ServerClock::GetServerTimeMs() + 10'000'000;
	player.Pass(0.1f);
	EXPECT_EQ(counters.Get(eP_Energy), most);
	EXPECT_EQ(TileMapEditorManager::GetEnergyRecoveryLeftTime(), 0);
}

// The game ends while a present is on its way. In the evening the server tells of it before the map comes, or after it.
TEST_F(Session, APresentOfEnergyComesOnTopOfWhatHasGrownMeanwhile)
{
	constexpr int Present = 30, Hours = 6 * 3600;
	BoardCounters &counters = BoardCounters::GetInstance();
	const int most = counters.Get(eP_Energy);
	for (const int late : {0, int(GSProto::CMD_QUERY_SEVEN_DAYAWARD)}) {
		server->Arrange(Preferences::GetText(LocalConstKey::UserUUID),
			[](Request &request) { request.Save(GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC{.iHaveLoginDays = 1}); });
		counters.Set(eP_Energy, most - 40);
		server->HoldAnswers(GSProto::CMD_SEVEN_DAYAWARD_GETAWARD);
		PlayerSystem::SendReceiveSevenDayawardRequest(
			0, {.gift = {{GSProto::enAwardType_Prop, eP_Energy, Present}}, .about = "1"});
		player.Pass(0.1f);
		Kill();
		server.PassTime(Hours);
		server->HoldAnswers(late);
		Start();
		player.Pass(0.1f);
		server->ReleaseAnswers();
		EXPECT_TRUE(player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); }, 10));
		player.Pass(0.1f);
		EXPECT_EQ(counters.Get(eP_Energy), most + Present) << "late: " << late;
	}
}

TEST_F(Session, WhatWasFoundStaysFoundAndAnAwardIsTakenOnce)
{
	for (int element : {603, 605}) {
		EXPECT_TRUE(FoundElements::IsElementLocked(element));
		reached::Find(element);
		EXPECT_TRUE(FoundElements::CanGetElementAward(element));
	}
	reached::SetAward(605, false);
	player.Pass(0.1f);
	Kill();
	Start();
	for (int element : {603, 605}) {
		EXPECT_FALSE(FoundElements::IsElementLocked(element)) << element;
		EXPECT_EQ(FoundElements::CanGetElementAward(element), element == 603) << element;
	}
	reached::SetAward(603, false);
	FoundElements::GetInstance().Load({}, {0xffffffff});
	EXPECT_FALSE(FoundElements::CanGetElementAward(603));
	reached::SetAward(603, true);
	player.Pass(1);
	FoundElements others;
	others.SetAward(604, true);
	server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [&](Request &request) {
		Request taken{ExtraStateSave(GSProto::enSaveMapExternInfoType_ElementAwardFlag, eMM_MainGame,
						  {.lstElementAwardFlag = others.Awards()}),
			request.account, request.data, request.now, request.store};
		std::ranges::find(boardAnswers, taken.message.iCmd, &AnswerRule::command)->answer(taken);
		auto assets = CurrentAssets(request);
		assets.iDDNAEventSequenceId++;
		request.Save(assets);
	});
	server->CutConnections();
	EXPECT_TRUE(player.PassUntil([] { return FoundElements::CanGetElementAward(604); }, 10));
	EXPECT_FALSE(FoundElements::CanGetElementAward(603)) << "it was taken on another device, and the others were not";

	BoardSession::GetInstance().ForgetPlayer();
	EXPECT_TRUE(FoundElements::IsElementLocked(603)) << "another player has found nothing yet";
	EXPECT_FALSE(BoardCounters::GetInstance().IsKnown(eP_FenrodCount));
}

// For a use that is sent twice, the server would pay twice.
TEST(Uses, LeaveOneAfterTheOtherAndNeverTwice)
{
	ScriptedServer server;
	BoardSession::GetInstance();
	auto sentIn = [&](int frames) {
		for (; frames > 0; frames--)
			World::Frame(1 / 30.f);
		std::vector<int> cells;
		for (const GSProto::CSMessage &message : server.Sent())
			if (message.csUseblockid)
				cells.push_back(message.csUseblockid->iBlockX);
		return cells;
	};
	const GSProto::SCMessage refusal{
		.iCmd = GSProto::CMD_USEBLOCKID, .scUseblockid = GSProto::CMD_USEBLOCKID_SC{.iResult = 1}};
	GSProto::SCMessage account{.iCmd = GSProto::CMD_QUERY_ASSETS};
	account.scQueryAssets.Make().assets = GSProto::AccountAssets{.iDiamond = 3};
	for (int x = 1; x <= 4; x++)
		usedElements::Use(671, {x, 0});
	EXPECT_THAT(sentIn(10), ElementsAre(1));
	server.Say(refusal);
	EXPECT_THAT(sentIn(10), ElementsAre(2));
	EXPECT_THAT(sentIn(110), ElementsAre()) << "the answer stays away, and the account is asked for";
	server.Say(account);
	EXPECT_THAT(sentIn(10), ElementsAre(3)) << "something was given for the second one";
	PBNetworkWrapper::mCloseEvent.Raise();
	EXPECT_THAT(sentIn(200), ElementsAre());
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_ON_RS_AUTH_OK);
	EXPECT_THAT(sentIn(10), ElementsAre());
	server.Say(account);
	EXPECT_THAT(sentIn(10), ElementsAre(4)) << "something was given for the third one, too";
	World::End();
}
