#include "config/WelfareFactory.h"
#include "core/ServerClock.h"
#include "engine/Gzip.h"
#include "garden/BoardCounters.h"
#include "model/ActivityManager.h"
#include "model/SignedIn.h"
#include "model/TankSystem.h"
#include "records/gs_board.h"

using testing::ElementsAre;
using testing::IsEmpty;

class Activities : public SignedIn {
protected:
	void SetUp() override
	{
		SignedIn::SetUp();
		Add<QVGame::ActivityTime>({.mActivityID = eAT_Build, .mActivityReward = "100#1#1#5|250#1#1#5|450#1#1#5"});
		Add<QVGame::ActivityTime>({.mActivityID = eAT_Map, .mActivityReward = "10", .mMapReward = "1#1#1"});
		Load();
		SetTime(1'000'000);
		activities().InitActivityState({GSProto::stActivityItem{.iID = eAT_Build, .iLeftTime = 500}});
		World::Frame(0.01f); // the manager begins to listen
	}
	void SetTime(int seconds) { ServerClock::m_ServerTimeMS = std::int64_t(seconds) * 1000; }
	ActivityManager &activities() { return ActivityManager::GetInstance(); }
};

TEST_F(Activities, RunAsLongAsTheServerSays)
{
	auto &told = Hear<EventArgs_ActivityState>(EVENT_ACTIVITY_STATE);
	activities().InitActivityState({GSProto::stActivityItem{.iID = eAT_Map, .iLeftTime = 60},
		GSProto::stActivityItem{.iID = eAT_Chest}, GSProto::stActivityItem{.iID = 99, .iLeftTime = 5}});
	std::vector<int> open;
	for (const auto &state : told)
		if (state.isOpen)
			open.push_back(state.activity);
	EXPECT_THAT(told, testing::SizeIs(6));
	EXPECT_THAT(open, ElementsAre(eAT_Map));
	EXPECT_EQ(activities().GetActivityLeftTime(eAT_Map), 60);
	EXPECT_EQ(activities().GetActivityState(eAT_Map)->m_EndDayOfYear, 12);
	EXPECT_EQ(ActivityManager::GetCurrentMapActivityID(), eAT_Map);
	SetTime(1'000'060);
	EXPECT_FALSE(activities().IsActivityActive(eAT_Map));
	EXPECT_EQ(ActivityManager::GetCurrentMapActivityID(), -1);
}

// A newer server may have an activity that this game does not know.
TEST_F(Activities, AnUnknownOneLeavesTheStepsOfAFestival)
{
	constexpr int Day = ServerClock::Day, Experience = 7;
	GSProto::AccountAssets assets;
	assets.playerAction.Make().lstActivity = {GSProto::stActivityItem{.iID = eAT_Map, .iLeftTime = 2 * Day},
		GSProto::stActivityItem{.iID = 99, .iLeftTime = 9 * Day}};
	TankSystem::RefreshTankSystem(assets);
	BoardCounters::GetInstance().Set(eP_ActivityInstanceExp, Experience);
	TankSystem::RefreshTankSystem(assets);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_ActivityInstanceExp), Experience);
}

// The server may still name the last festival beside the new one. They share a counter.
TEST_F(Activities, OneThatHasEndedLeavesTheStepsOfTheNext)
{
	constexpr int Experience = 17;
	activities().InitActivityRecords({GSProto::stActivityRecord{.iActivityType = eAT_Map, .iEndTime = 999'000}});
	GSProto::AccountAssets assets;
	assets.playerAction.Make().lstActivity = {GSProto::stActivityItem{.iID = eAT_Map},
		GSProto::stActivityItem{.iID = eAT_Map2, .iLeftTime = 2 * ServerClock::Day}};
	TankSystem::RefreshTankSystem(assets);
	BoardCounters::GetInstance().Set(eP_ActivityInstanceExp, Experience);
	TankSystem::RefreshTankSystem(assets);
	EXPECT_EQ(BoardCounters::GetInstance().Get(eP_ActivityInstanceExp), Experience);
	EXPECT_EQ(activities().GetActivityRecord(eAT_Map)->m_ActivityAbleAwardNum, 0);
}

TEST_F(Activities, RewardsStayForDaysAfterTheEnd)
{
	ASSERT_TRUE(activities().GetActivityRecord(eAT_Build));
	EXPECT_FALSE(activities().GetActivityRecord(eAT_Chest));
	SetTime(1'000'600);
	activities().InitActivityState({});
	EXPECT_EQ(activities().GetActivityRecord(eAT_Build)->m_EndTime, 1'000'500);

	auto &removed = Hear<int>(EVENT_ACTIVITY_EXP_REMOVE);
	auto &gained = Hear<int>(EVENT_ACTIVITY_EXP_AUTO_GAIN);
	const GSProto::stActivityRecord saved{.iActivityType = eAT_Build, .iEndTime = 1'000'500, .iActivityAwardNum = 2};
	SetTime(1'000'500 + 255'600);
	activities().InitActivityRecords({saved});
	EXPECT_EQ(activities().GetActivityAwardNum(eAT_Build), 2);
	EXPECT_THAT(gained, ElementsAre(eAT_Build));
	EXPECT_THAT(removed, IsEmpty());
	SetTime(1'000'501 + 255'600);
	activities().InitActivityRecords({saved});
	EXPECT_THAT(removed, ElementsAre(eAT_Build));
	EXPECT_FALSE(activities().GetActivityRecord(eAT_Build));
}

TEST_F(Activities, GoOnStepByStep)
{
	const WelfareFactory &ways = WelfareFactory::GetInstance();
	for (auto [exp, steps, value, size] : {std::tuple(0, 0, 0, 100), {-5, 0, -5, 100}, {120, 1, 20, 150},
			 {250, 2, 0, 200}, {450, 3, 200, 200}, {9999, 3, 200, 200}}) {
		const auto progress = ways.CurrentActivityTimeProgress(eAT_Build, exp);
		EXPECT_EQ(progress.completed, steps) << exp;
		EXPECT_EQ(progress.value, value) << exp;
		EXPECT_EQ(progress.max, size) << exp;
	}
	EXPECT_EQ(ways.GetMaxProgress(eAT_Build), 3);
	EXPECT_EQ(ways.GetMaxProgress(eAT_Chest), 0);

	HearCounters(260);
	GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_OUTPUT, int(eAT_Build));
	BoardCounters::GetInstance().ForgetAll(); // the connection was lost
	GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_EXP_OUTPUT, int(eAT_Build));
	GlobalEventManager::GetInstance().SetEvent(EVENT_ACTIVITY_RECEIVE, EventArgs_ActivityReceive{eAT_Build, 3, 1});
	EXPECT_TRUE(activities().IsActivityFinish(eAT_Build));
	activities().SetActivityVipValid(eAT_Build);
	const auto sent = activities().SaveActivityRecordsImplement().csSsavePlayerdiymapExterninfo;
	EXPECT_EQ(sent->iGameRule, 1000);
	const auto record = Decode<GSProto::stExternInfo>(Gunzip(sent->byExternBuf)).lstActivityRecord.at(0);
	EXPECT_EQ(record->iActivityAbleAwardNum, 2);
	EXPECT_EQ(record->iActivityAwardNum, 3);
	EXPECT_EQ(record->iActivityVipAwardNum, 1);
	EXPECT_EQ(record->iActivityVip, 1);

	SetTime(2'000'000);
	activities().InitActivityState({GSProto::stActivityItem{.iID = eAT_Build, .iLeftTime = 60}});
	EXPECT_EQ(activities().GetActivityAwardNum(eAT_Build), 0) << "the next round begins anew, also without a restart";
	EXPECT_FALSE(activities().IsActivityVipValid(eAT_Build));
}
