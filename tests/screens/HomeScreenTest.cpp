#include "support/HomeScreen.h"
#include "board/TileMapEdit.h"
#include "board/UsedElements.h"
#include "config/AwardList.h"
#include "config/ConfigTable.h"
#include "core/GlobalEventManager.h"
#include "core/ServerClock.h"
#include "elements/TimerOutputClickable.h"
#include "engine/Device.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Picture.h"
#include "model/BagSystem.h"
#include "model/Payment.h"
#include "model/ShopFactory.h"
#include "records/qv_element.h"
#include "records/qv_progress.h"
#include "records/qv_shop.h"
#include "screens/economy/FenroMarketScript.h"
#include "screens/home/FenroStaytunedScript.h"
#include "screens/home/TuvoCurrencyPropertyItemScript.h"
#include "screens/home/TuvoCurrencyPropertyScript.h"
#include "screens/home/UILogin.h"
#include "tutorial/GuideManager.h"
#include "ui/LevelProgressScript.h"
#include "ui/UICommonGoldAnimationScript.h"
#include "ui/UICommonGoldAnimationSgl.h"
#include "windows/HomeScreen.h"
#include "windows/SampleTipsSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <gmock/gmock.h>

class CounterBar : public HomeScreen {
protected:
	static inline const std::string bar = "UILoginRoot/Panel/Container/TopRight/CurrencyProperty/Grid/";
	std::string Counter(const std::string &name) { return player.Read(bar + name); }
	void ShowCounters(const std::vector<int> &items) { Tell(EVENT_UI_PROPERTY_SHOW, items); }
	void Set(ePropId counter, int value)
	{
		BoardCounters::GetInstance().Set(counter, value);
		player.Pass(0.05f);
	}
};

TEST_F(CounterBar, GoldFliesIntoItsCounterShareByShare)
{
	BoardCounters::GetInstance().Add(eP_Gold, 25 + 7);
	Tell(EVENT_UI_PROPERTY_REFRESH, EventArgs_UIPropertyRefresh{eP_Gold, {-0.5f, -0.3f, 0}, 25, 0, true});
	EXPECT_EQ(Counter("D"), "[9d4114]20[-]");
	player.Pass(1);
	Save("flight");
	player.Pass(0.5f);
	EXPECT_EQ(Counter("D"), "[9d4114]26[-]") << "some have landed, each with its share";
	Save("landing");
	player.Pass(1.5f);
	EXPECT_EQ(Counter("D"), "[9d4114]52[-]") << "also what no icon has brought";
	EXPECT_FALSE(player.Sees("UIRootCache/GoldAnimation"));
}

TEST_F(CounterBar, APointOfAnActivityIsSeenUntilItLands)
{
	UICommonGoldAnimationSgl::Open({.enType = enTypeCommonGoldAnimation_Activity, .iGoldNum = 1, .target = {1, 0, 0}});
	player.Pass(1.1f);
	EXPECT_TRUE(player.Find("UIRootCache/GoldAnimation").GetBelow<ParticleSystem>()->IsPlaying());
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees("UIRootCache/GoldAnimation"));
}

TEST_F(CounterBar, FollowsItsCounter)
{
	for (const auto &[change, shown] : {std::pair(-5, "[9d4114]15[-]"), {10, "[9d4114]25[-]"}}) {
		BoardCounters::GetInstance().Add(eP_Gold, change);
		player.Pass(0.1f);
		EXPECT_EQ(Counter("D"), shown);
	}
}

TEST_F(CounterBar, EnergyTellsByItsColourHowMuchThereIs)
{
	for (const auto &[value, text] : {std::pair(0, "[d81e1e]0[-][9d4114]/100[-]"), {12, "[9d4114]12/100[-]"},
			 {100, "[9d4114]100/100[-]"}, {135, "[3e8b09]135[-][9d4114]/100[-]"}}) {
		Set(eP_Energy, value);
		EXPECT_EQ(Counter("B"), text);
	}
}

TEST_F(CounterBar, AWorkerWhoArrivesLeavesTheFreeOnesInSight)
{
	Tell(EVENT_UI_PROPERTY_REFRESH, EventArgs_UIPropertyRefresh{eP_Worker, {-0.5f, -0.3f, 0}, 1, 0, true});
	player.Pass(3);
	EXPECT_EQ(Counter("A"), "[9d4114]2/2[-]");
}

TEST_F(CounterBar, WindowsMayShowOtherCountersForAWhile)
{
	ShowCounters({1008, 1007, 1056});
	Set(eP_Conch, 3);
	EXPECT_EQ(Counter("A"), "[9d4114]3[-]");
	EXPECT_FALSE(player.Sees(bar + "D"));
	// A worker may arrive meanwhile.
	Tell(EVENT_UI_PROPERTY_REFRESH, EventArgs_UIPropertyRefresh{eP_Worker, {-0.5f, -0.3f, 0}, 1, 0, true});
	ShowCounters({1008, 1007, 1051, 1049, 1050});
	EXPECT_EQ(Counter("D"), "[9d4114]20[-]");
	EXPECT_EQ(Counter("B"), "[9d4114]20/100[-]");
	player.Pass(0.1f);
	EXPECT_EQ(Counter("A"), "[9d4114]2/2[-]");
}

TEST_F(CounterBar, LittleEnergyOpensTheWayToMoreFromLevelFourOn)
{
	OwnProfile()->mPlayerLevel = 3;
	TuvoCurrencyPropertyScript::Refresh();
	EXPECT_FALSE(player.Sees(bar + "B/Add"));
	BoardCounters::GetInstance().Set(eP_Energy, 19);
	TuvoCurrencyPropertyScript::Refresh();
	EXPECT_FALSE(player.Sees(bar + "B/Add"));
	OwnProfile()->mPlayerLevel = 4;
	TuvoCurrencyPropertyScript::Refresh();
	EXPECT_TRUE(player.Sees(bar + "B/Add"));
	EXPECT_TRUE(player.Sees(bar + "B/Finger"));
	EXPECT_EQ(OwnProfile()->mGuideStep, 1);
	player.Pass(0.5f);
	Save("energy");
	FenroStaytunedScript::Open();
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees(bar + "B/Finger")) << "one thing at a time";
	UIRootCacheManager::DoClear();
	player.Pass(1);
	TuvoCurrencyPropertyScript::Refresh();
	EXPECT_TRUE(player.Sees(bar + "B/Finger"));
	GuideManager::GetInstance().mCurrentGuide = enGuide_GuideOpenCloud;
	TuvoCurrencyPropertyScript::Refresh();
	EXPECT_FALSE(player.Sees(bar + "B/Finger")) << "the lesson shows a finger of its own";
}

TEST_F(CounterBar, ANewLevelOpensTheWayToMoreSticks)
{
	for (const int level : {5, 6}) {
		OwnProfile()->mPlayerLevel = level;
		GlobalEventManager::GetInstance().SetEvent(EVENT_LEVEL_CHANGE);
		player.Pass(0.05f);
		EXPECT_EQ(player.Sees(bar + "C/Add"), level == 6);
	}
}

TEST_F(HomeScreen, PickedBerriesAreSeenOnTheirWayToTheOrders)
{
	constexpr int Berries = 5001;
	Tell(EVENT_MAP_EDIT_RESOURCE_COLLECT, {{GSProto::enAwardType_Item, Berries, 2}});
	player.Pass(0.5f);
	Save("berries");
	const auto berries = FindAny<UICommonGoldAnimationScript>()->GetObject().GetAllBelow<Picture>();
	ASSERT_EQ(berries.size(), 2u);
	for (const Ref<Picture> &berry : berries)
		EXPECT_TRUE(berry->GetTexture());
}

TEST_F(HomeScreen, APackIsShownOnceADay)
{
	constexpr std::int64_t Day = 86'400'000;
	auto isShown = [] { return UIRootCacheManager::GetInstance().isUIExist(enFuncName_FenroBuyLand); };
	ServerClock::m_TimeZone = 8;
	auto comesOn = [&](double day, int bought = 0) {
		ServerClock::m_ServerTimeMS = std::int64_t(day * Day);
		player.Click({400, 300});
		ShopFactory::GetInstance().OfferOfTheDay();
		OwnSystem<BagSystem>()->SetBagContiner({ShopItemInfo{.mID = bought}});
		player.Pass(31); // the window waits until the player has played for a while
		const bool hasCome = isShown();
		UIRootCacheManager::DoClear();
		player.Pass(0.2f);
		return hasCome;
	};
	EXPECT_FALSE(comesOn(10)) << "there is nothing for beginners";
	OwnProfile()->mPlayerLevel = 13;
	EXPECT_FALSE(comesOn(10));
	EXPECT_TRUE(comesOn(11));
	EXPECT_FALSE(comesOn(11));
	EXPECT_TRUE(comesOn(11.7)) << "it is past midnight where the player lives";
	EXPECT_TRUE(comesOn(41)) << "the same day of the next month";
	EXPECT_FALSE(comesOn(42, 2122)) << "it has just been bought in the market";
}

// All buttons show, as on a day with many events and offers.
TEST_F(HomeScreen, TheDoorsOfBothCornersLeaveEachOtherRoom)
{
	const Object &corners = *FindObject("/UILoginRoot/Panel/Container"), &screen = *FindObject("/UILoginRoot");
	const Object &events = *corners.Find("BottomLeft/Grid"), &doors = *corners.Find("BottomRight");
	for (const Object *group : {&events, &doors})
		for (const Ref<Object> &door : group->Children())
			door->SetActive(true);
	player.Pass(0.05f);
	auto areaOf = [&](const Object &door) { return screen.ToLocal(door, Widget::AreaOfAll(door)); };
	for (const Vec2 size : {Vec2(1136, 640), Vec2(1024, 768), Vec2(1600, 720), Vec2(640, 1136)}) {
		ThisDevice().SetScreenSize(size);
		player.Pass(0.1f);
		for (const Ref<Object> &event : events.Children())
			for (const Ref<Object> &door : doors.Children())
				EXPECT_TRUE(Common(areaOf(*event), areaOf(*door)).Empty())
					<< event->Name() << " lies on " << door->Name() << " at " << size.x << " x " << size.y;
	}
}

// Things of the garden can be seen there.
TEST_F(HomeScreen, ATapBesideADoorGoesToTheGarden)
{
	const Object &corners = *FindObject("/UILoginRoot/Panel/Container");
	OwnProfile()->mPlayerLevel = 6;
	UILogin::GetInstance().CheckUIState();
	player.Pass(1.1f);
	const auto isTaken = [&](const char *door, Vec3 place) {
		return homeScreen::IsCovered(Vec2(homeScreen::PixelOf(corners.Find(door)->ToWorld(place))));
	};
	for (const char *door : {"BottomRight/Discoveries", "BottomLeft/Grid/DailyTask", "BottomLeft/Grid/MonthCard"}) {
		EXPECT_TRUE(isTaken(door, {0, 0, 0})) << door;
		EXPECT_FALSE(isTaken(door, {42, 42, 0})) << door;
	}
	EXPECT_TRUE(isTaken("BottomLeft/Grid/MonthCard", {0, -55, 0})) << "on its time";
}

TEST_F(HomeScreen, ADoorThatIsNewIsPointedOutOnceWhenNoWindowIsOpen)
{
	const Object &corners = *FindObject("/UILoginRoot/Panel/Container"), &sign = *corners.Find("NewSign");
	auto pointsAt = [&](const char *door) {
		return sign.IsActive() && glm::distance(sign.Position(), corners.Find(door)->Position()) < 0.001f;
	};
	player.Pass(5);
	EXPECT_FALSE(sign.IsActive()) << "what was there before is not new";
	OwnProfile()->mPlayerLevel = 6;
	FenroStaytunedScript::Open();
	UILogin::GetInstance().CheckUIState();
	player.Pass(3);
	EXPECT_FALSE(sign.IsActive());
	UIRootCacheManager::DoClear();
	player.Pass(2);
	EXPECT_TRUE(pointsAt("BottomRight/Discoveries"));
	player.Pass(0.5f);
	Save("new_door");
	player.Pass(2);
	EXPECT_TRUE(pointsAt("BottomLeft/Grid/DailyTask"));
	UILogin::GetInstance().SetInstanceMapState();
	EXPECT_EQ(corners.Find("BottomRight/NewMapBtn")->LocalPosition().x, -262) << "beside the book: no market yet";
	player.Pass(2);
	EXPECT_TRUE(pointsAt("BottomRight/NewMapBtn"));
	player.Pass(4);
	EXPECT_FALSE(sign.IsActive());
}

TEST_F(HomeScreen, DoorsStandSideBySideFromTheirCornerOn)
{
	const Object &corners = *FindObject("/UILoginRoot/Panel/Container");
	const auto placeOf = [&](const char *door) { return corners.Find(door)->LocalPosition().x; };
	OwnProfile()->mPlayerLevel = 5;
	player.Pass(1.1f);
	EXPECT_EQ(placeOf("BottomLeft/Grid/MonthCard"), 0);
	homeScreen::ShowAllDoors();
	player.Pass(0.05f);
	EXPECT_EQ(placeOf("BottomLeft/Grid/MonthCard"), 0) << "the tasks were only there for a moment";
	OwnProfile()->mPlayerLevel = 6;
	UILogin::GetInstance().CheckUIState();
	UILogin::GetInstance().SetInstanceMapState();
	player.Pass(0.05f);
	EXPECT_EQ(placeOf("BottomLeft/Grid/MonthCard"), 72) << "the tasks of the day come first";
	EXPECT_EQ(placeOf("BottomRight/NewMapBtn"), -262) << "beside the book: no market yet";
}

TEST_F(HomeScreen, WhoeverCannotHatchHearsWhy)
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_TUVO_ADVANCE_BAG_ENOUGH, false);
	player.Pass(0.1f);
	EXPECT_TRUE(player.Sees("SampleTips"));
}

TEST_F(HomeScreen, AtTheTopLevelThereIsNothingMoreToGather)
{
	const std::string bar = "UILoginRoot/Panel/Container/TopLeft/PlayInfo";
	for (const auto &[experience, shown] : {std::pair(20, "5/30"), {1'000'000, "Top level"}}) {
		BoardCounters::GetInstance().Set(eP_Exp, experience);
		player.Find(bar).Get<LevelProgressScript>()->SetDisplay();
		EXPECT_EQ(player.Read(bar + "/Bg/Label"), shown);
	}
}

// Whoever had a window open when a task was done has seen its experience there before the note makes it fly.
TEST_F(HomeScreen, ExperienceIsNotCountedTwice)
{
	const std::string bar = "UILoginRoot/Panel/Container/TopLeft/PlayInfo";
	BoardCounters::GetInstance().Set(eP_Exp, 40);
	const Ref<LevelProgressScript> level = player.Find(bar).Get<LevelProgressScript>();
	level->SetDisplay();
	level->AddExp(20);
	EXPECT_EQ(player.Read(bar + "/Bg/Label"), "25/30");
}

TEST_F(HomeScreen, WhoeverTapsAChestIsAnsweredAtOnceAndOnce)
{
	UIRootCacheManager::DoPush({enFuncName_FenroTask, NewObject("tag beside the board")}, false);
	const EventArgs_ClickBlockConfirm chest{NewObject("chest"), {601}};
	for (int tap = 0; tap < 2; tap++) {
		Tell(EVENT_CLICK_BLOCK_CONFIRM, chest);
		player.Pass(0.1f);
		EXPECT_TRUE(player.Sees("ChestMessageBox"));
	}
	player.Pass(0.5f);
	player.Click("ChestMessageBox/Root/Frame/Close");
	player.Pass(1);
	UIRootCacheManager::DoClear();
	player.Pass(1);
	EXPECT_FALSE(player.Sees("ChestMessageBox")) << "the second tap does not come later";
}

TEST_F(HomeScreen, WhoeverHasMendedTheShipIsShownWhereToBoardIt)
{
	OwnProfile()->mPlayerLevel = 6;
	UILogin::GetInstance().SetInstanceMapState();
	Tell(EVENT_MAP_FOUND_NEW_BLOCK, 111600000);
	UIRootCacheManager::DoPush({enFuncName_FenroTaskFinish, NewObject("Well done!")}, false);
	player.Pass(5);
	EXPECT_FALSE(player.Sees("GuidePanel/Root/Finger4"));
	UIRootCacheManager::DoClear();
	player.Pass(30);
	EXPECT_TRUE(player.Sees("GuidePanel/Root/Finger4")) << "he may have been busy";
	Save("ship");
	player.Click("UILoginRoot/Panel/Container/BottomRight/NewMapBtn");
	player.Pass(0.5f);
	UIRootCacheManager::DoClear();
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("GuidePanel/Root/Finger4"));
}

// Long notices mostly tell that something has failed.
TEST_F(HomeScreen, ANoticeOfManyLinesStaysOnTheScreen)
{
	OpenWindow(enFuncName_FenroElementSeries);
	SampleTipsSgl::Open("One line\nanother\nand the last", TipsType::Warn);
	player.Pass(1);
	const Object &screen = *FindObject("/UILoginRoot"), &notice = player.Find("SampleTips");
	EXPECT_GE(screen.ToLocal(notice, Widget::AreaOfAll(notice)).bottom, -320);
	Save("notice");
}

// Rewards and prices of an unknown kind are skipped without an error: the player would work for nothing, or pay
// nothing.
TEST_F(HomeScreen, TheTillKnowsEveryRewardAndEveryPriceOfTheTables)
{
	using namespace QVGame;
	const auto read = [](auto &&table, auto... columns) {
		std::map<std::pair<int, int>, std::string> lines; // by kind and number, with a list in which each stands
		EXPECT_TRUE(table.Load());
		for (const auto &row : table.Rows())
			for (const std::string &list : {(*row).*columns...})
				for (const Award &line : ReadAwardList(list))
					lines[{line.type, line.id}] = list;
		EXPECT_FALSE(lines.empty());
		return lines;
	};
	for (const auto &rewards : {read(ConfigTable<Exp>(), &ExpItem::mUpgradeReward, &ExpItem::mInstanceUpgradeReward),
			 read(ConfigTable<SevenDayAward, &SevenDayAwardItem::mDayID>(), &SevenDayAwardItem::mClientRewared),
			 read(ConfigTable<DayTask>(), &DayTaskItem::mAward),
			 read(ConfigTable<VitalityReward>(), &VitalityRewardItem::mAward),
			 read(ConfigTable<QVGame::Store, &StoreItem::mOrderID>(), &StoreItem::mReward),
			 read(ConfigTable<Element, &ElementItem::mBlockID>(), &ElementItem::mUnlockElementReward)})
		for (const auto &[line, list] : rewards)
			EXPECT_TRUE(ShopFactory::AddResource({{.iType = line.first, .iId = line.second, .iVal = 1}}, {})) << list;
	for (const auto &[line, list] : read(ConfigTable<Shop>(), &ShopItem::mClientCost))
		EXPECT_NE(Payment::CurrencyOf(line.first, line.second), eP_None) << list;
}
