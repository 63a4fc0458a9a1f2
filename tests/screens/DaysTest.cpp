#include "board/BoardWorkers.h"
#include "board/TileMapEditorManager.h"
#include "config/LocManager.h"
#include "config/TextOf.h"
#include "config/WelfareFactory.h"
#include "core/GlobalEventManager.h"
#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "core/TimeManager.h"
#include "engine/DateTime.h"
#include "engine/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Widget.h"
#include "garden/BoardCounters.h"
#include "garden/ElementFactory.h"
#include "garden/PlayerMap.h"
#include "garden/TaskReports.h"
#include "login/TaskTrade.h"
#include "model/ActivityManager.h"
#include "model/ActivityTrack.h"
#include "model/Ledger.h"
#include "model/OpenFunctions.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"
#include "platform/HomeAds.h"
#include "platform/IAPTools.h"
#include "records/gs_board.h"
#include "records/gs_progress.h"
#include "screens/home/FenroDailyTaskScript.h"
#include "screens/home/FenroLoginRewardScript.h"
#include "screens/home/FenroMapSelectScript.h"
#include "screens/home/FenroSpeedUpMessageBoxScript.h"
#include "screens/home/UIDayTaskItemScript.h"
#include "server/Account.h"
#include "server/Request.h"
#include "support/HomeGame.h"
#include "support/TimeZoneOf.h"
#include "ui/QVBaseCellScript.h"
#include "ui/QVGridScript.h"
#include "windows/HeldTasks.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <sstream>

// The windows about days, the book of elements, the activities and the other maps, in a new garden.
class Days : public HomeGame {
protected:
	Days()
	{
		seesWindows = true;
		player.Pass(0.5f);
		UIRootCacheManager::DoClear();
		player.Pass(0.5f);
	}

	auto &TasksOfTheDay() { return player.Find("FenroDailyTask/Root/Frame/List").Get<QVGridScript>()->Cells(); }
	void WishForAnother(int task)
	{
		const std::string cell = "Task " + std::to_string(task);
		TasksOfTheDay().at(task)->GetObject().SetName(cell);
		player.Click("FenroDailyTask/Root/Frame/List/Container/" + cell + "/Trade");
		player.Pass(0.7f);
	}
};

namespace {
// The seconds in a text such as "Time left: 1:02:03"; 0 when it shows no time.
int SecondsIn(const std::string &text)
{
	const std::size_t colon = text.find_last_of(':');
	const std::size_t begin = text.find_last_not_of("0123456789:", colon) + 1;
	int seconds = 0, part = 0;
	for (std::istringstream clock(text.substr(begin)); colon != std::string::npos && clock >> part; clock.ignore())
		seconds = seconds * 60 + part;
	return seconds;
}
}

TEST_F(Days, TheirWindowsOpenAndClose)
{
	constexpr int None = 0, Hour = 3600, Building = 1;
	const std::pair<enFuncName, int> windows[] = {{enFuncName_FenroDailyTask, None},
		{enFuncName_FenroElementSeries, None}, {enFuncName_FenroMapSelect, None}, {enFuncName_FenroActivity, Building},
		{enFuncName_FenroCornAdTip, None}, {enFuncName_FenroEnergyActivity, Hour},
		{enFuncName_FenroBuildSpeedActivity, Hour}, {enFuncName_FenroGoldSpeedUpActivity, Hour},
		{enFuncName_FenroPearlMerchantsActivity, Hour}};
	for (const auto &language : LocManager::GetInstance().GetAllLanguageList()) {
		LocManager::SetLanguage(language->mID);
		for (const auto &[id, about] : windows) {
			if (about == None)
				OpenWindow(id);
			else
				OpenWindow(id, {about});
			player.Pass(1);
			player.SavePicture(testing::TempDir() + "/days_" + language->mLanguage + "_" + std::to_string(id) + ".png");
			const auto top = UIRootCacheManager::GetInstance().Peek();
			ASSERT_TRUE(top && UIRootCacheManager::GetInstance().isUIExist(id)) << id;
			player.Click(top->mObj->Name() + "/Root/Frame/Close");
			player.Pass(0.7f);
			EXPECT_FALSE(UIRootCacheManager::GetInstance().isUIExist(id)) << id;
			UIRootCacheManager::DoClear();
			player.Pass(0.2f);
		}
	}
}

TEST_F(Days, HastyTapsBringOneEarOfCornOntoTheBoard)
{
	constexpr int Corn = 7901;
	Kill();
	SetService<Ads>(std::make_unique<HomeAds>());
	Start();
	seesWindows = true;
	OpenWindow(enFuncName_FenroCornAdTip);
	player.Pass(0.5f);
	const auto &bubbles = TileMapEditorManager::instance->GetMap()->bubbles;
	const std::size_t before = bubbles.size();
	const Vec2 button = player.PlaceOf("FenroCornAdTip/Root/Frame/Take");
	for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended, TouchPhase::Began, TouchPhase::Ended})
		Input::Touch(phase, button); // two taps in one slow frame
	for (int tap = 0; tap < 5; tap++) {
		player.Click(button);
		player.Pass(0.05f);
	}
	player.SavePicture(testing::TempDir() + "/days_corn.png");
	ASSERT_EQ(bubbles.size(), before + 1);
	EXPECT_EQ(bubbles.back()->iBlockIDs, std::vector{Corn});
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("FenroCornAdTip"));
	SetService<Ads>(nullptr);
}

// When the window opens, it scrolls to the player's step, and cannot be closed before it is there.
TEST_F(Days, AHandOnTheListDoesNotLockAnybodyIn)
{
	constexpr int Building = 1;
	const std::string list = "FenroActivity/Root/Frame/Steps";
	for (const bool isWheel : {true, false}) {
		OpenWindow(enFuncName_FenroActivity, {Building});
		player.Pass(0.2f);
		for (int i = 0; i < 6; i++)
			if (isWheel) {
				player.Roll(list, -1);
				player.Pass(0.1f);
			} else {
				player.Drag(list, {-60, 0});
			}
		player.Pass(3);
		player.Click("FenroActivity/Root/Frame/Close");
		player.Pass(0.7f);
		EXPECT_FALSE(player.Sees("FenroActivity")) << (isWheel ? "wheel" : "swipe");
		UIRootCacheManager::DoClear();
		player.Pass(0.2f);
	}
}

TEST_F(Days, TheStepsOfAnEventFillTheirRowAlsoNearTheEnd)
{
	BoardCounters::GetInstance().Set(eP_BuildActivityExp, 100000);
	for (const int taken : {1, 3, 5}) {
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_ACTIVITY_RECEIVE, EventArgs_ActivityReceive{eAT_Build, taken, 0});
		OpenWindow(enFuncName_FenroActivity, {int(eAT_Build)});
		player.Pass(3);
		player.SavePicture(testing::TempDir() + "/days_steps_" + std::to_string(taken) + ".png");
		const Object &row = player.Find("FenroActivity/Root/Frame/Steps");
		EXPECT_GE(Widget::AreaOfAll(row).right, row.Get<Panel>()->Region().right - 1) << taken;
		UIRootCacheManager::DoClear();
		player.Pass(0.2f);
	}
}

TEST_F(Days, TheDoorCountsTheTasksOfItsWindow)
{
	constexpr int LevelOfTasks = 6;
	constexpr const char *Door = "UILoginRoot/Panel/Container/BottomLeft/Grid/DailyTask/State/LabelName";
	OwnProfile()->mPlayerLevel = LevelOfTasks;
	homeScreen::CheckDoors();
	server->HoldAnswers(GSProto::CMD_DAY_TASK_REQ);
	OpenWindow(enFuncName_FenroDailyTask);
	player.Pass(1);
	EXPECT_EQ(player.Read("FenroDailyTask/Root/Frame/Days/Day1"), "Today") << "it does not wait for the tasks";
	server->ReleaseAnswers();
	player.Pass(1);
	const auto &tasks = player.Find("FenroDailyTask/Root/Frame/List").Get<QVGridScript>()->Cells();
	const std::string all = "/" + std::to_string(tasks.size());
	EXPECT_THAT(player.Read(Door), testing::HasSubstr(all + "["));

	for (int deed : {122, 136, 152, 151, 159, 603, 623, 643, 681, 671})
		TaskReports::playerDayTaskAdd(deed, 200);
	player.Pass(2);
	EXPECT_THAT(player.Read(Door), testing::HasSubstr(std::to_string(tasks.size()) + all));
	UIRootCacheManager::DoClear();
	server.PassTime(ServerClock::GetTimeToMidnightS());
	player.Pass(8);
	EXPECT_THAT(player.Read(Door), testing::HasSubstr("0[")) << "a new day has begun";
}

// Countdowns follow the server's clock, which goes on while the game is paused.
TEST_F(Days, AllCountdownsAreRightAtOnceAfterAPause)
{
	static constexpr int Hour = 3600, Pause = 50, Energy = 0, Materials = 1, BoughtWorker = 2029, WheelLevel = 6;
	server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [](Request &request) {
		auto assets = CurrentAssets(request);
		AddToBagFor(assets, BoughtWorker, Hour);
		request.Save(assets);
	});
	TankSystem::SendQueryAssetsRequest();
	player.Pass(0.5f);
	BoardWorkers::GetInstance().ReadBag();
	OwnProfile()->mPlayerLevel = WheelLevel;
	TimeManager::Register(TimeEventDef::Event_HealthyExpireTime, Hour);

	auto clocks = [] {
		std::vector<int> seconds;
		for (const Ref<Label> &label : UIRootCacheManager::GetInstance().Peek()->mObj->GetAllBelow<Label>())
			if (label->IsRunning() && SecondsIn(label->Text()) > 0)
				seconds.push_back(SecondsIn(label->Text()));
		return seconds;
	};
	const std::pair<const char *, std::function<void()>> windows[] = {
		{"tasks", [] { OpenWindow(enFuncName_FenroDailyTask); }},
		{"special day", [] { OpenWindow(enFuncName_FenroEnergyActivity, {Hour}); }},
		{"pack", [] { OpenWindow(enFuncName_FenroBuyNewPlayerGift, {"com.kestrolan.fenro.pack33", Hour}); }},
		{"worker", [] { OpenWindow(enFuncName_FenroBuyWorker); }},
		{"wheel", [] { OpenWindow(enFuncName_FenroStore, {Energy}); }},
		{"market", [] { OpenWindow(enFuncName_FenroMarket, {Materials}); }},
		{"speed up", [] { FenroSpeedUpMessageBoxScript::Open(false, false, Hour, [](enClickType) {}); }},
		{"festival",
			[] {
				OpenWindow(enFuncName_FenroMapSelect);
				UIRootCacheManager::GetInstance().Peek()->mObj->GetBelow<FenroMapSelectItemScript>()->SetDisplay(
					{.strTextureInfo = "fb03", .iLeftTime = Hour});
			}},
	};
	for (const auto &[what, open] : windows) {
		SCOPED_TRACE(what);
		open();
		player.Pass(1);
		const std::vector<int> before = clocks();
		EXPECT_FALSE(before.empty());
		World::SetPaused(true);
		DateTime::PassSleep(Pause);
		server.PassTime(Pause);
		World::SetPaused(false);
		player.Pass(0.2f);
		const std::vector<int> after = clocks();
		ASSERT_EQ(before.size(), after.size());
		for (std::size_t i = 0; i < before.size(); i++)
			EXPECT_NEAR(before[i] - after[i], Pause, 1);
		UIRootCacheManager::DoClear();
		player.Pass(0.2f);
	}

	World::SetPaused(true);
	DateTime::PassSleep(Hour);
	server.PassTime(Hour);
	World::SetPaused(false);
	player.Pass(1);
	ASSERT_TRUE(player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); }));
	EXPECT_EQ(TimeManager::GetInstance().GetLeftTimeById(TimeEventDef::Event_HealthyExpireTime), 0)
		<< "after a long pause the game starts again from the logo";
	DateTime::SetClock();
}

// The time zone of the machine changes while the game runs: by summer time, or on a journey.
TEST_F(Days, TheyEndAtMidnightWhereverTheMachineStands)
{
	constexpr int Hour = 3600;
	const std::pair<const char *, int> zones[] = {
		{"UTC0", 14}, {"<+01>-1", 13}, {"UTC0", 14}, {"<+13>-13", 1}, {"<-11>11", 1}};
	TimeZoneOf here("UTC0");
	OpenWindow(enFuncName_FenroDailyTask);
	for (const auto &[zone, hours] : zones) {
		here.GoTo(zone);
		player.Pass(5);
		EXPECT_NEAR(SecondsIn(player.Read("FenroDailyTask/Root/Frame/Time/Label")), hours * Hour, 60) << zone;
	}
}

TEST_F(Days, AFestivalBeginsRestedAlsoWhenTheFirstWordOfItIsLost)
{
	constexpr int Day = ServerClock::Day, untilFriday = 2 * Day, untilTheNext = 7 * Day;
	const auto festival = [] { return ActivityManager::GetCurrentMapActivityID(); };
	BoardCounters &counters = BoardCounters::GetInstance();
	server.PassTime(untilFriday);
	ASSERT_TRUE(player.PassUntil([&] { return festival() > 0; }, 20));
	const int first = festival();
	server->HoldAnswers(GSProto::CMD_CHANGE_COREPROP); // so the counters below are newer than those of the account
	counters.Set(eP_ActivityInstanceExp, 140);
	counters.Set(eP_ActivityInstanceEnergy, 3);
	player.Pass(2);
	server->HoldAnswers(GSProto::CMD_KEEP_ALIVE);
	server->HoldAnswers(GSProto::CMD_QUERY_ASSETS);
	server.PassTime(untilTheNext);
	player.Pass(4);
	for (int i = 0; i < 2; i++) {
		server->CutConnections();
		player.Pass(2);
	}
	server->ReleaseAnswers();
	ASSERT_TRUE(player.PassUntil([&] { return festival() > 0 && festival() != first; }, 20));
	player.Pass(1);
	EXPECT_EQ(counters.Get(eP_ActivityInstanceExp), 0);
	EXPECT_EQ(counters.Get(eP_ActivityInstanceEnergy), 80);
}

TEST_F(Days, EachChestOfTheBookHoldsSomething)
{
	for (int page : {2, 3, 4, 5, 6, 11, 12, 13, 14, 15, 16})
		for (const auto &chain : ElementFactory::GetInstance().GetElementItemListBySeriesType(page))
			for (const auto &element : chain)
				EXPECT_NE(element->mUnlockElementReward, "") << "nothing is in the chest of " << element->mBlockID;
}

// The server may hear of a present late, when the next day has already begun.
TEST_F(Days, APresentThatIsToldLateLeavesThatOfTodayToBeTaken)
{
	const DailyTaskState yesterday{.iDay = 1, .isGet = true}, today{.iDay = 2, .isRed = true};
	FenroDailyTaskScript::SetDailyTaskState(today);
	player.Pass(0.2f);
	OpenFunctions::SendUpdateGuide(yesterday.Into(OwnProfile()->mGuideStep) | 1 << GuideFunctionOpen_FreeEnergy);
	player.Pass(0.2f);
	EXPECT_TRUE(OpenFunctions::isFunctionOpen(GuideFunctionOpen_FreeEnergy));
	const DailyTaskState now = FenroDailyTaskScript::GetDailyTaskState();
	EXPECT_EQ(now.iDay, 2);
	EXPECT_FALSE(now.isGet);
}

// After a reconnection the server first sends its old state. New functions are reported without the ledger.
TEST_F(Days, APresentThatIsTakenWithoutALineCannotBeTakenAgain)
{
	FenroDailyTaskScript::SetDailyTaskState({.iDay = 1, .isRed = true});
	player.Pass(0.2f);
	server->Stop();
	player.Pass(1);
	OpenFunctions::FinishFunctionOpen(GuideFunctionOpen_OnceGift2);
	OpenFunctions::TakePresent(DailyTaskState{.iDay = 1, .isGet = true}.Into(OwnProfile()->mGuideStep), {});
	server->Start();
	ASSERT_TRUE(player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); }, 30));
	EXPECT_FALSE(FenroDailyTaskScript::GetDailyTaskState().isRed);
	Kill();
	Start();
	EXPECT_TRUE(FenroDailyTaskScript::GetDailyTaskState().isGet);
}

// The game reports the new day when the player first looks at its tasks. Without a connection the server hears of it
// late, perhaps when he has completed them all.
TEST_F(Days, ADayThatBeginsWithoutALineKeepsItsPresent)
{
	OpenFunctions::FinishFunctionOpen(GuideFunctionOpen_Market); // every player with tasks has the market
	for (const auto &[day, next] : {std::pair(1, 2), {DailyTaskState::Days - 1, 0}}) {
		SCOPED_TRACE(next);
		FenroDailyTaskScript::SetDailyTaskState({.iDay = day, .isGet = true});
		player.Pass(0.2f);
		server->Stop();
		player.Pass(1);
		FenroDailyTaskScript::SetDailyTaskState({.iDay = next});
		server->Start();
		player.Pass(5);
		EXPECT_FALSE(FenroDailyTaskScript::GetDailyTaskState().isGet);
		Kill();
		Start();
		EXPECT_FALSE(FenroDailyTaskScript::GetDailyTaskState().isGet);
		EXPECT_EQ(FenroDailyTaskScript::GetDailyTaskState().iDay, next);
	}
}

TEST_F(Days, AnotherTaskForDiamondsCanBeDeclinedAndWhoHasNoneIsShownMore)
{
	OpenWindow(enFuncName_FenroDailyTask);
	player.Pass(1);
	isTaskTradeFree = false;
	const std::string list = "FenroDailyTask/Root/Frame/List";
	const auto &tasks = player.Find(list).Get<QVGridScript>()->Cells();
	const std::string trade = list + "/Container/" + tasks.at(0)->GetObject().Name() + "/Trade";
	player.Click(trade);
	player.Pass(0.7f);
	EXPECT_EQ(player.Read("MessageBox/Root/Frame/Left"), TextOf(enLanguage::KEY_MESSAGEBOX_CANCEL));
	player.Click("MessageBox/Root/Frame/Left");
	player.Pass(0.7f);
	EXPECT_FALSE(player.Sees("MessageBox"));

	OwnProfile()->mDiamond = 0;
	for (const std::string &button :
		{trade, std::string("MessageBox/Root/Frame/Price"), std::string("MessageBox/Root/Frame/Right")}) {
		player.Click(button);
		player.Pass(0.7f);
	}
	EXPECT_FALSE(player.Sees("MessageBox"));
	EXPECT_TRUE(player.Sees("FenroBuyDiamond"));
}

TEST_F(Days, TheListStaysWhereItWasWhenATaskIsTraded)
{
	OpenWindow(enFuncName_FenroDailyTask);
	player.Pass(1);
	const std::string list = "FenroDailyTask/Root/Frame/List";
	const int last = int(TasksOfTheDay().size()) - 1;
	const auto lastTask = [&] {
		return TasksOfTheDay().at(last)->GetObject().Get<UIDayTaskItemScript>()->GetDayTaskID();
	};
	player.Roll(list + "/Container/" + TasksOfTheDay().at(0)->GetObject().Name(), -20);
	player.Pass(1);
	const int traded = lastTask();
	const Vec3 end = player.Find(list).LocalPosition();
	WishForAnother(last);
	player.Click("MessageBox/Root/Frame/Middle");
	EXPECT_TRUE(player.PassUntil([&] { return lastTask() != traded; }));
	player.Pass(1);
	EXPECT_EQ(player.Find(list).LocalPosition(), end) << "the player sees the new task";
}

// Whether a gift of diamonds has arrived can only be seen from the account, and the price of the trade changes that.
TEST_F(Days, DiamondsOnTheirWayComeOnceWhenATaskIsTradedMeanwhile)
{
	constexpr int Gift = 10, Price = 5;
	OpenWindow(enFuncName_FenroDailyTask);
	player.Pass(1);
	const int diamonds = BoardCounters::GetInstance().Get(eP_Diamond);
	server->HoldAnswers(GSProto::CMD_DAY_TASK_REQ);
	WishForAnother(0);
	player.Click("MessageBox/Root/Frame/Middle");
	player.Pass(0.5f);
	WishForAnother(1);
	ASSERT_TRUE(player.Sees("MessageBox/Root/Frame/Price")) << "one is free, also before the new list says so";
	server->HoldAnswers(GSProto::CMD_EXCHANGE_SOMETHING);
	Ledger::GiveDiamonds(Gift);
	player.Click("MessageBox/Root/Frame/Price");
	player.Pass(0.5f);
	server->CutConnections();
	server->ReleaseAnswers();
	EXPECT_TRUE(player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); }, 30));
	player.Pass(2);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Diamond), diamonds + Gift - Price);
}

TEST_F(Days, ATradedTaskIsGoneAlsoWhenTheLineBreaksRightBeforeAndAfterThat)
{
	OpenWindow(enFuncName_FenroDailyTask);
	player.Pass(1);
	const int task = TasksOfTheDay().at(0)->GetObject().Get<UIDayTaskItemScript>()->GetDayTaskID();
	WishForAnother(0);
	server->CutConnections(); // after that the list is sent again, while the question is open
	player.Pass(2);
	player.Click("MessageBox/Root/Frame/Middle");
	player.Pass(0.2f);
	server->CutConnections();
	EXPECT_TRUE(player.PassUntil([&] {
		return std::ranges::none_of(TasksOfTheDay(), [=](const auto &cell) {
			return cell->GetObject().template Get<UIDayTaskItemScript>()->GetDayTaskID() == task;
		});
	}));
}

TEST_F(Days, OnlyTheTaskThatIsTradedWaitsAlsoWhenAnotherHasTakenItsPlace)
{
	OpenWindow(enFuncName_FenroDailyTask);
	player.Pass(1);
	const auto taskAt = [&](int row) { return TasksOfTheDay().at(row)->GetObject().Get<UIDayTaskItemScript>(); };
	const GSProto::DayTaskData other{.iTaskID = taskAt(1)->GetDayTaskID(), .iGetRewardStatus = UnderWay};
	WishForAnother(0);
	taskAt(0)->SetDisPlay(RecordRef<GSProto::DayTaskData>(other)); // a new list arrives while the question is open
	server->HoldAnswers(GSProto::CMD_DAY_TASK_BUY);
	player.Click("MessageBox/Root/Frame/Middle");
	player.Pass(0.2f);
	EXPECT_TRUE(taskAt(0)->GetObject().Find("Trade")->IsActive());
}

TEST_F(Days, WhatIsDoneOfATaskIsRedUntilItIsEnough)
{
	constexpr int ForFiveDrops = 2;
	OpenWindow(enFuncName_FenroDailyTask);
	player.Pass(1);
	Object &cell = TasksOfTheDay().at(0)->GetObject();
	cell.SetName("Task");
	for (const auto &[done, status, text] :
		{std::tuple{3, UnderWay, "[ff0000]3[-]/5"}, {5, CanBeTaken, "5/5"}, {5, Taken, "5/5"}, {3, Taken, "3/5"}}) {
		const GSProto::DayTaskData data{.iTaskID = ForFiveDrops, .iCurGoal = done, .iGetRewardStatus = status};
		cell.Get<UIDayTaskItemScript>()->SetDisPlay(RecordRef<GSProto::DayTaskData>(data));
		const std::string row = "FenroDailyTask/Root/Frame/List/Container/Task/";
		EXPECT_EQ(player.Read(row + "Progress/Text"), text) << status;
		EXPECT_TRUE(player.Sees(row + "Rewards")) << status;
	}
}

// A list reuses its cells for other tasks, so the light also has to go out.
TEST_F(Days, LightRunsOverTheNamesOfTasksForTheMonthlyCard)
{
	constexpr int ForTheCard = 23, ForAll = 1;
	OpenWindow(enFuncName_FenroDailyTask);
	player.Pass(1);
	const Object &cell = TasksOfTheDay().at(0)->GetObject();
	for (const int task : {ForTheCard, ForAll}) {
		const GSProto::DayTaskData data{.iTaskID = task, .iGetRewardStatus = UnderWay};
		cell.Get<UIDayTaskItemScript>()->SetDisPlay(RecordRef<GSProto::DayTaskData>(data));
		player.Pass(0.2f);
		EXPECT_EQ(cell.Find("Room/Name")->Get<Label>()->Text().starts_with('['), task == ForTheCard);
	}
}

class LaterDays : public HomeGame {
protected:
	LaterDays() : HomeGame(false, false, 12) {}

	// Lets the player earn the first reward of the activity that runs, which then ends while he is at home. Returns the
	// activity.
	int EarnStepAtTheEnd()
	{
		constexpr int OneStep = 20, TwoDays = 2 * 86400;
		const int running = ActivityManager::GetInstance().IsActivityActive(eAT_Build) ? eAT_Build : eAT_Chest;
		BoardCounters::GetInstance().Add(ExpCounterOf(running), OneStep);
		GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_OUTPUT, running);
		player.Pass(2);
		seesWindows = true;
		server.PassTime(TwoDays);
		TankSystem::SendQueryAssetsRequest();
		return running;
	}
	void TakePresentsOfTwoDays()
	{
		const std::string firstDay = "FenroLoginReward/Root/Frame/Day1/Take";
		const BoardCounters &counters = BoardCounters::GetInstance();
		ASSERT_TRUE(player.PassUntil([&] { return player.Sees(firstDay); }, 30));
		player.Pass(0.5f);
		player.SavePicture(testing::TempDir() + "/days_two_presents.png");
		for (const auto &[day, card] :
			{std::pair{"Day1", "panel_white"}, {"Day2", "card_gift"}, {"Day3", "panel_white"}})
			EXPECT_EQ(player.Find("FenroLoginReward/Root/Frame/" + std::string(day) + "/SpriteBg")
						  .Get<Sprite>()
						  ->SpriteName(),
				card)
				<< day << ": only today's is golden";
		const int gold = counters.Get(eP_Gold), energy = counters.Get(eP_Energy);
		player.Click(firstDay);
		player.Pass(3);
		EXPECT_EQ(counters.Get(eP_Gold), gold + 100);
		EXPECT_GE(counters.Get(eP_Energy), energy + 30);
	}
	// Whether the calendar is open, or the presents of the first days.
	bool IsPresentShown() { return player.Sees("SignIn") || player.Sees("FenroLoginReward"); }
	static std::size_t CountPresents()
	{
		std::size_t count = 0;
		for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
			count += bubble->iBlockIDs.size();
		return count;
	}
};

TEST_F(LaterDays, TheDoorOfAnEventShowsHowManyOfItsStepsAreDone)
{
	constexpr int ThreeSteps = 100;
	BoardCounters::GetInstance().Set(eP_BuildActivityExp, ThreeSteps);
	player.Pass(1.1f);
	const Object &door = player.Find("UILoginRoot/Panel/Container/BottomLeft/Grid/BuildActivity");
	std::string steps;
	for (const Ref<Object> &mark : door.Find("SpriteProgress/SpriteProgress2")->Children()) {
		const Ref<Widget> bead = mark->Get<Widget>();
		EXPECT_GT(door.ToLocal(*mark, bead->LocalArea()).Width(), 0);
		steps += bead->Alpha() == 1 ? '*' : '.';
	}
	EXPECT_EQ(steps, "***...");
}

TEST_F(LaterDays, OneWindowTellsOfAllStepsThatAreReachedTogetherAndOfTheirEnergy)
{
	constexpr int TwoSteps = 60;
	seesWindows = true;
	const int energy = BoardCounters::GetInstance().Get(eP_Energy);
	BoardCounters::GetInstance().Add(eP_BuildActivityExp, TwoSteps);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Energy), energy + 50);
	ASSERT_TRUE(PlayUntil("FenroActivityReward"));
	EXPECT_EQ(player.Read("FenroActivityReward/Root/Frame/Num"), "x50");
	player.Pass(1);
	player.SavePicture(testing::TempDir() + "/days_two_steps.png");

	constexpr int NextStep = 40;
	BoardCounters::GetInstance().Add(eP_BuildActivityExp, NextStep); // he plays on beside the note
	EXPECT_TRUE(player.PassUntil(
		[this] {
			if (UIRootCacheManager::GetInstance().IsWindowOpen()) // the present of the day
				UIRootCacheManager::GoBack();
			return player.Sees("FenroActivityReward") && player.Read("FenroActivityReward/Root/Frame/Num") == "x25";
		},
		10));
}

TEST_F(LaterDays, TheDiamondsOfAFestivalsLastStepAreNotCountedTogetherWithTheEnergyOfOthers)
{
	constexpr double TwoDays = 2 * 86400, NextPing = 4;
	constexpr int FiveSteps = 330, LastStep = 120;
	server.PassTime(TwoDays);
	player.Pass(NextPing);
	seesWindows = true;
	{
		const HeldTasks busy;
		BoardCounters::GetInstance().Add(eP_ActivityInstanceExp, FiveSteps);
		BoardCounters::GetInstance().Add(eP_ActivityInstanceExp, LastStep);
	}
	ASSERT_TRUE(PlayUntil("FenroActivityReward"));
	EXPECT_EQ(player.Read("FenroActivityReward/Root/Frame/Num"), "x25");
}

// The button of an activity disappears at midnight, so the player cannot open its window any more.
TEST_F(LaterDays, WhatWasEarnedComesWhenTheyEndWhileOneIsAtHome)
{
	const int running = EarnStepAtTheEnd();
	ASSERT_TRUE(player.PassUntil([&] { return IsPresentShown(); })) << "there are new days, too";
	{
		const HeldTasks busy(HeldTasks::Windows);
		UIRootCacheManager::GoBack();
		player.Pass(0.5f);
		OpenWindow(enFuncName_FenroActivity, {int(eAT_Map)}); // opens before the window of the ended activity
		player.Pass(3);
		UIRootCacheManager::GoBack();
		player.Pass(1);
	}
	EXPECT_TRUE(player.PassUntil([&] { return ActivityManager::GetInstance().GetActivityAwardNum(running) == 1; }));
	player.Pass(0.5f);
	player.SavePicture(testing::TempDir() + "/days_over.png");
	EXPECT_TRUE(player.Sees("FenroActivity"));

	const std::size_t before = CountPresents();
	const std::string &pass = WelfareFactory::GetInstance().GetActivityTimeItem(running)->mBuyVIPCost;
	IAPTools::GetInstance().ProcessPurchase(pass, "receipt", "late");
	player.Pass(3);
	EXPECT_EQ(CountPresents(), before + 1) << "a pass that was bought in time may be paid after the end";
}

// Stars that the player has not tapped are counted after the end. The track then shows the steps that they complete.
TEST_F(LaterDays, AStepThatIsReachedAfterTheEndBringsItsEnergyWithoutAWindow)
{
	constexpr int ToTheNextStep = 30, Bonus = 25;
	const int running = EarnStepAtTheEnd();
	ASSERT_TRUE(player.PassUntil([&] { return !ActivityManager::GetInstance().IsActivityActive(running); }));
	const int energy = BoardCounters::GetInstance().Get(eP_Energy);
	BoardCounters::GetInstance().Add(ExpCounterOf(running), ToTheNextStep);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Energy), energy + Bonus);
	EXPECT_FALSE(PlayUntil("FenroActivityReward", 15));
}

TEST_F(LaterDays, TheyEndAndBringWhatWasEarnedAfterTheYear2038)
{
	constexpr double TwelveYears = 157 * 28 * 86400.0; // the activities repeat every 28 days
	Kill();
	server.PassTime(TwelveYears);
	Start();
	const int running = EarnStepAtTheEnd();
	EXPECT_TRUE(player.PassUntil([&] {
		if (IsPresentShown())
			UIRootCacheManager::GoBack();
		return ActivityManager::GetInstance().GetActivityAwardNum(running) == 1;
	}));
}

// The player closes the window at once, while the reward that he has bought still flies.
TEST_F(LaterDays, TheStepAfterTheEndIsSoldOnce)
{
	const std::string offer = "ActivityRewardMessageBox/Root/Frame/Buy";
	const int running = EarnStepAtTheEnd();
	const auto buyAndClose = [&] {
		ASSERT_TRUE(PlayUntil(offer));
		player.Pass(1);
		const int diamonds = BoardCounters::GetInstance().Get(eP_Diamond);
		const std::size_t presents = CountPresents();
		player.Click(offer);
		player.Pass(0.3f);
		EXPECT_LT(BoardCounters::GetInstance().Get(eP_Diamond), diamonds);
		EXPECT_GT(CountPresents(), presents);
		UIRootCacheManager::DoClear();
		player.Pass(1);
	};
	buyAndClose();
	Kill();
	Start();
	EXPECT_FALSE(PlayUntil(offer));

	// Gardens from older versions may still have the record of a bought step: 2 rewards taken, 1 step reached.
	OfferWindow(enFuncName_FenroActivity, {running, 2, 0, 1});
	buyAndClose();
}

TEST_F(LaterDays, TheStepAfterTheEndIsOfferedUntilHeHasAnswered)
{
	const std::string offer = "ActivityRewardMessageBox/Root/Frame/Buy";
	EarnStepAtTheEnd();
	ASSERT_TRUE(PlayUntil(offer));
	Kill();
	Start();
	ASSERT_TRUE(PlayUntil(offer));
	UIRootCacheManager::GoBack();
	player.Pass(0.1f);
	player.Click("MessageBox/Root/Frame/Right");
	player.Pass(2);
	EXPECT_FALSE(player.Sees("FenroActivity")) << "it closes with the question";
	EXPECT_FALSE(PlayUntil(offer));
}

// The store may confirm the pass in the moment in which the other rewards are given.
TEST_F(LaterDays, APassThatComesWithTheOtherRewardsBringsItsPresentsOnce)
{
	ActivityManager &activities = ActivityManager::GetInstance();
	const int running = EarnStepAtTheEnd();
	server->HoldAnswers(GSProto::CMD_BUY_PRODUCT);
	IAPTools::GetInstance().ProcessPurchase(
		WelfareFactory::GetInstance().GetActivityTimeItem(running)->mBuyVIPCost, "receipt", "order");
	ASSERT_TRUE(player.PassUntil([&] {
		if (IsPresentShown())
			UIRootCacheManager::GoBack();
		return activities.GetActivityAwardNum(running) == 1;
	}));
	const std::size_t before = CountPresents();
	server->ReleaseAnswers();
	EXPECT_TRUE(player.PassUntil([&] { return CountPresents() > before; }, 5));
	EXPECT_EQ(activities.GetActivityVipAwardNum(running), 1) << "it would come again after a restart";
}

// The server takes the diamonds for the step in the moment in which the confirmed pass gives its rewards.
TEST_F(LaterDays, AStepThatIsPaidWhileAPassBringsItsPresentsIsNotPaidForNothing)
{
	const std::string offer = "ActivityRewardMessageBox/Root/Frame/Buy";
	const int running = EarnStepAtTheEnd();
	ASSERT_TRUE(PlayUntil(offer));
	server->HoldAnswers(GSProto::CMD_BUY_PRODUCT);
	IAPTools::GetInstance().ProcessPurchase(
		WelfareFactory::GetInstance().GetActivityTimeItem(running)->mBuyVIPCost, "receipt", "order");
	player.Pass(40); // by then the screen no longer waits for the store
	const int diamonds = BoardCounters::GetInstance().Get(eP_Diamond);
	player.Click(offer);
	player.Pass(1);
	server->ReleaseAnswers();
	player.Pass(3);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Diamond), diamonds);
	EXPECT_TRUE(player.Sees(offer)) << "the player can say yes again";
}

// The player has taken all other rewards already, so the window opens only for those of the pass.
TEST_F(LaterDays, APassThatIsConfirmedOnlyAfterTheEndBringsItsPresents)
{
	constexpr int AllSteps = 6, LastStep = 280;
	ActivityManager &activities = ActivityManager::GetInstance();
	ASSERT_TRUE(activities.IsActivityActive(eAT_Build));
	BoardCounters::GetInstance().Add(ExpCounterOf(eAT_Build), LastStep);
	GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_OUTPUT, int(eAT_Build));
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_ACTIVITY_RECEIVE, EventArgs_ActivityReceive{eAT_Build, AllSteps, 0});
	server->HoldAnswers(GSProto::CMD_BUY_PRODUCT);
	const std::string &pass = WelfareFactory::GetInstance().GetActivityTimeItem(eAT_Build)->mBuyVIPCost;
	IAPTools::GetInstance().ProcessPurchase(pass, "receipt", "order");
	player.Pass(2);
	const int left = activities.GetActivityLeftTime(eAT_Build);
	Kill();
	server->ReleaseAnswers();
	server.PassTime(left + 60);
	Start();
	const std::size_t before = CountPresents();
	seesWindows = true;
	EXPECT_TRUE(player.PassUntil([&] {
		if (IsPresentShown())
			UIRootCacheManager::GoBack();
		return CountPresents() == before + AllSteps;
	}));
}

// After a reconnection the counters are unknown until the server has sent them again.
TEST_F(LaterDays, AStepThatIsReachedBeforeTheCountersAreThereAgainBringsItsEnergy)
{
	constexpr int BeforeStep = 19, Bonus = 25;
	BoardCounters &counters = BoardCounters::GetInstance();
	ASSERT_TRUE(ActivityManager::GetInstance().IsActivityActive(eAT_Build));
	counters.Set(eP_BuildActivityExp, BeforeStep);
	player.Pass(3);
	const int energy = counters.Get(eP_Energy);
	server->HoldAnswers(GSProto::CMD_QUERY_ASSETS);
	server->CutConnections();
	ASSERT_TRUE(player.PassUntil([&] { return !counters.IsKnown(eP_BuildActivityExp); }));
	counters.Add(eP_BuildActivityExp, 1);
	player.Pass(0.1f);
	server->ReleaseAnswers();
	player.Pass(1);
	EXPECT_EQ(counters.Get(eP_Energy), energy + Bonus);
	counters.Add(eP_BuildActivityExp, 1);
	EXPECT_EQ(counters.Get(eP_Energy), energy + Bonus) << "once";
}

// The presents of both days are offered together, and one window is enough: the calendar comes another time.
TEST_F(LaterDays, ADayThatBeginsWhileOnePlaysBringsItsPresentsWhenHePauses)
{
	constexpr Cell cell{34, 22}, other{36, 24};
	LayOut({{cell, 601}});
	seesWindows = true;
	player.Drag(PlaceOf(cell), PlaceOf(other));
	server.PassTime(ServerClock::GetTimeToMidnightS());
	for (int i = 0; i < 10; i++) {
		player.Drag(PlaceOf(i % 2 ? cell : other), PlaceOf(i % 2 ? other : cell));
		player.Pass(1);
		EXPECT_FALSE(IsPresentShown()) << "he goes on playing";
	}
	EXPECT_TRUE(player.PassUntil([&] { return IsPresentShown(); }, 5));
	TakePresentsOfTwoDays();
	EXPECT_FALSE(IsPresentShown());
	Kill();
	Start();
	EXPECT_TRUE(player.PassUntil([&] { return player.Sees("SignIn/Root/Frame/OK"); }, 5));
}

TEST_F(LaterDays, ThePresentOfTheMonthCardIsOfferedBeforeOnePlays)
{
	IAPTools::GetInstance().ProcessPurchase("com.kestrolan.fenro.pack8", "receipt", "order");
	player.Pass(3);
	Kill();
	seesWindows = true;
	Start();
	EXPECT_TRUE(player.PassUntil([&] { return player.Sees("FenroBuyMonthCard"); }, 5));
}

// The waiting window is forgotten when the map changes.
TEST_F(LaterDays, ThePresentOfTheMonthCardIsStillOfferedToWhoeverComesBackFromTheIsland)
{
	IAPTools::GetInstance().ProcessPurchase("com.kestrolan.fenro.pack8", "receipt", "order");
	player.Pass(3);
	Kill();
	seesWindows = true;
	Start();
	player.Click({400, 300});
	ASSERT_FALSE(player.PassUntil([&] { return player.Sees("FenroBuyMonthCard"); }, 2));
	for (eMapMode map : {eMM_Instancing1, eMM_MainGame}) {
		TileMapEditorManager::LoadSceneSync(map);
		player.Pass(1);
		player.PassUntil([] { return TileMapEditorManager::instance && BoardStands(); });
	}
	EXPECT_TRUE(player.PassUntil([&] { return player.Sees("FenroBuyMonthCard"); }, 5));
}

// On a slow connection the server counts the new day before the claim for the last one arrives.
TEST_F(LaterDays, APresentThatIsTakenAtMidnightComesWithThatOfTheNewDay)
{
	seesWindows = true;
	FenroLoginRewardScript::Open(GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC{.iHaveLoginDays = 1});
	player.Pass(1);
	server->HoldAnswers(GSProto::CMD_KEEP_ALIVE);
	server.PassTime(ServerClock::GetTimeToMidnightS());
	player.Pass(5);
	player.Click("FenroLoginReward/Root/Frame/Day1/Take");
	player.Pass(0.5f);
	server->ReleaseAnswers();
	TakePresentsOfTwoDays();
}

// A player who claims only on the sixth day gets the presents of all five days at once.
TEST_F(LaterDays, TheBeeOfTheFifthDayIsIntroducedAlsoToWhoeverClaimsLater)
{
	for (int day = 2; day <= 6; day++) {
		server.PassTime(ServerClock::Day);
		ASSERT_TRUE(player.PassUntil([=] { return OwnProfile()->mLoginDays == day; })) << day;
	}
	seesWindows = true;
	ASSERT_TRUE(PlayUntil("FenroLoginReward"));
	player.Pass(0.5f);
	player.Click("FenroLoginReward/Root/Frame/Day5/Take");
	EXPECT_TRUE(PlayUntil("FenroLoginWorkerActivity"));
	player.Pass(0.5f);
	player.SavePicture(testing::TempDir() + "/days_bee.png");
}

TEST_F(LaterDays, APresentThatIsLostWithTheLineBeforeMidnightComesWithThatOfTheNewDay)
{
	seesWindows = true;
	FenroLoginRewardScript::Open(GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC{.iHaveLoginDays = 1});
	player.Pass(0.5f);
	player.Click("FenroLoginReward/Root/Frame/Day1/Take");
	server->BreakLine(0, Line::RequestLost);
	player.Pass(0.1f);
	ASSERT_FALSE(server->IsBreaking());
	server.PassTime(ServerClock::GetTimeToMidnightS());
	player.Pass(1); // the window closes
	TakePresentsOfTwoDays();
}

// The next day may have the same task. The server's list then no longer shows that it was completed.
TEST_F(LaterDays, ARewardThatIsTakenWhenTheLineBreaksBeforeMidnightComesOnce)
{
	constexpr int Task = 1, Reward = 60;
	const auto beginDay = [&](int status) {
		server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [=](Request &request) {
			GSProto::CMD_DAY_TASK_REQ_SC tasks{.iLastCreateTime = std::uint32_t(request.now / 1000)};
			tasks.stTaskDataList.emplace_back(GSProto::DayTaskData{.iTaskID = Task, .iGetRewardStatus = status});
			request.Save(tasks);
		});
	};
	const std::string list = "FenroDailyTask/Root/Frame/List";
	seesWindows = true;
	for (const Line::Fate fate : {Line::RequestLost, Line::AnswerLost}) {
		SCOPED_TRACE(fate);
		beginDay(CanBeTaken);
		OpenWindow(enFuncName_FenroDailyTask);
		player.Pass(1);
		const int gold = BoardCounters::GetInstance().Get(eP_Gold);
		server->HoldAnswers(GSProto::CMD_RS_AUTH);
		server->BreakLine(0, fate);
		player.Click(list + "/Container/" + player.Find(list).Get<QVGridScript>()->Cells().at(0)->GetObject().Name() +
					 "/Collect");
		player.Pass(0.1f);
		ASSERT_FALSE(server->IsBreaking());
		server.PassTime(ServerClock::GetTimeToMidnightS());
		beginDay(UnderWay);
		server->ReleaseAnswers();
		EXPECT_TRUE(player.PassUntil([] { return Ledger::GetInstance().IsEmpty(); }, 30));
		EXPECT_EQ(BoardCounters::GetInstance().Get(eP_Gold), gold + Reward);
		UIRootCacheManager::DoClear();
	}
}

TEST_F(LaterDays, WhoeverHasClosedTheirPresentsIsNotShownThemAgainWhenTheLineBreaks)
{
	const auto isPresentShown = [&] { return IsPresentShown(); };
	seesWindows = true;
	ASSERT_TRUE(player.PassUntil(isPresentShown, 5));
	player.Pass(0.5f);
	player.Click("FenroLoginReward/Root/Frame/Close");
	player.Pass(1);
	for (int i = 0; i < 2; i++) {
		server->CutConnections();
		EXPECT_FALSE(player.PassUntil(isPresentShown, 25));
	}
	server->CutConnections();
	server.PassTime(ServerClock::Day);
	EXPECT_TRUE(player.PassUntil(isPresentShown, 10)) << "a new day has begun meanwhile";
}

TEST_F(Days, TheWheelTurnsOnceAndCannotBeLeftMeanwhile)
{
	const std::string wheel = "FenroRotary/Root/Frame";
	OpenWindow(enFuncName_FenroRotary);
	player.Pass(0.5f);
	const int energy = BoardCounters::GetInstance().Get(eP_Energy);
	player.Click(wheel + "/Go");
	player.Pass(2);
	player.Click(wheel + "/Close");
	player.Pass(1);
	EXPECT_TRUE(player.Sees(wheel));
	player.Pass(1.3f);
	const Ref<Object> atArrow = std::ranges::max(
		player.Find(wheel + "/Amounts").Children(), {}, [](const Ref<Object> &amount) { return amount->Position().y; });
	EXPECT_EQ(atArrow->Get<Label>()->Text(), ToText(BoardCounters::GetInstance().Get(eP_Energy) - energy));
	EXPECT_TRUE(player.PassUntil([&] { return !player.Sees(wheel); }, 5));
}
