#include "board/BoardSession.h"
#include "config/DailyTaskFactory.h"
#include "config/PlayerFactory.h"
#include "core/NumberLists.h"
#include "engine/ui/Label.h"
#include "garden/ElementFactory.h"
#include "model/Ledger.h"
#include "model/PlayerEvents.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_progress.h"
#include "screens/economy/CoinInfoPanel.h"
#include "screens/home/FenroMainTask.h"
#include "screens/home/FenroPlayerUpgradeScript.h"
#include "screens/home/FenroTaskFinishScript.h"
#include "screens/home/FenroTaskScript.h"
#include "support/CallbacksMayFail.h"
#include "support/HomeScreen.h"
#include "ui/QVBaseCellScript.h"
#include "ui/QVGridScript.h"
#include "windows/SampleTipsSgl.h"
#include "windows/enFuncName.h"

#include <gmock/gmock.h>
#include <map>

using GSProto::AchievementItem;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// The strip of main tasks and its windows. The test plays the part of the server.
class MainTasks : public HomeScreen {
protected:
	static inline const std::string strip = "UILoginRoot/Panel/Container/TopLeft/Tasks/";

	static void Hear(const std::vector<AchievementItem> &tasks, bool isUpdate = false)
	{
		GSProto::CMD_PLAYERINFO_ACHIEVEMENT_SC answer;
		for (const AchievementItem &task : tasks)
			answer.szAchievementList.emplace_back(task);
		Tell(EVENT_PLAYERINFO_REFRESHACHIEVEMENT, EventArgs_PlayerAchievemnetQueue{isUpdate, answer});
	}
	static void HearNew(const std::vector<int> &tasks)
	{
		std::vector<RecordRef<GSProto::stAchieveCreate>> created;
		for (int task : tasks)
			created.emplace_back(GSProto::stAchieveCreate{.iArchieveID = task});
		Tell(EVENT_FENRO_ACHIEVEMENT_CREATE, created);
	}
	std::vector<std::string> Shown()
	{
		std::vector<std::string> texts;
		for (const auto &cell : player.Find(strip + "List").Get<QVGridScript>()->Cells())
			texts.push_back(cell->GetObject().Find("Num")->Get<Label>()->Text());
		return texts;
	}
	static void SayPaid(int task)
	{
		GSProto::SCMessage answer{.iCmd = GSProto::CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE};
		answer.scPlayerInfoAchievementReceive.Make().iAchievementID = task;
		PBNetworkWrapper::mRecvEvent.Raise(answer);
	}
	int Count(ePropId counter) { return BoardCounters::GetInstance().Get(counter); }
};

TEST_F(MainTasks, TheStripShowsWhatIsToBeDone)
{
	Hear({{.iAchievementID = 1, .iCurProgress = 2, .bGetReward = true}, {.iAchievementID = 777}, {.iAchievementID = 2},
		{.iAchievementID = 3, .iCurProgress = 1}, {.iAchievementID = 103, .iCurProgress = 2}});
	EXPECT_THAT(
		Shown(), ElementsAre("[ff0000]0[-][ffffff]/1[-]", "[ff0000]1[-][ffffff]/2[-]", "[ff0000]2[-][ffffff]/3[-]"));
	EXPECT_FALSE(player.Sees(strip + "ArrowDown"));
	player.Pass(0.3f);
	Save("strip");
	HearNew({106, 3});
	EXPECT_EQ(Shown().size(), 4u);
	EXPECT_EQ(Shown()[0], "[ff0000]0[-][ffffff]/1[-]");
	EXPECT_TRUE(player.Sees(strip + "ArrowDown"));

	const FenroMainTask &tasks = FenroMainTask::GetInstance();
	EXPECT_TRUE(tasks.isCompleteTask(1));
	EXPECT_TRUE(tasks.isGetTask(103));
	EXPECT_EQ(tasks.GetTaskProgress(103), 2);
	EXPECT_EQ(tasks.GetTaskProgress(8), -1);
}

TEST_F(MainTasks, ATaskThatIsDoneIsPaidOnceAndLeadsOn)
{
	BoardSession::GetInstance();
	Ledger::GetInstance().SetMap(eMM_MainGame, 0, true);
	Hear({{.iAchievementID = 1, .iCurProgress = 1}, {.iAchievementID = 103, .iCurProgress = 2}});
	Hear({{.iAchievementID = 1, .iCurProgress = 2}}, true);
	Hear({{.iAchievementID = 103, .iCurProgress = 3}}, true); // before the answer about the first reward
	EXPECT_EQ(Count(eP_Gold), 20) << "the server has not said anything yet";
	HearNew({3, 2});
	EXPECT_THAT(Shown(), ElementsAre("[00ff00]2/2[-]", "[00ff00]3/3[-]", testing::_, testing::_))
		<< "they stay until they are celebrated";
	for (int task : {1, 103}) {
		player.Pass(1 / 30.f);
		SayPaid(task);
	}
	EXPECT_EQ(Count(eP_Gold), 20 + 20 + 50);

	player.Pass(0.5f);
	Save("finish_strip");
	player.Pass(2.5f);
	EXPECT_EQ(player.Read("FenroTaskFinish/Root/Frame/Title"), "Well done!");
	Save("finish");
	EXPECT_TRUE(player.PassUntil([this] { return player.Sees("FenroTaskPanel/Root/Top/Title"); }, 10))
		<< "the notes go by themselves";
	EXPECT_FALSE(player.Sees("FenroTaskFinish"));
	EXPECT_THAT(Shown(), Not(Contains("[00ff00]2/2[-]")));
	player.Pass(0.5f);
	EXPECT_EQ(player.Read("FenroTaskPanel/Root/Content/First/Name"), "Tidy the lawn");
	EXPECT_EQ(player.Read("FenroTaskPanel/Root/Content/Second/Name"), "Grow tulips");
	EXPECT_TRUE(player.Sees("UILoginRoot/Panel/Container/BottomRight")) << "a note beside the board hides no door";
	Save("new_tasks");
	player.Click("FenroTaskPanel/Root/Top/Title");
	player.Pass(0.8f);
	Save("flight_of_tasks");
	player.Pass(2);
	EXPECT_FALSE(player.Sees("FenroTaskPanel"));
}

TEST_F(MainTasks, WhoeverIsQuickerThanTheNoteIsNotToldWhatToDo)
{
	constexpr int ThreePools = 103;
	Hear({{.iAchievementID = ThreePools}});
	FenroTaskScript::OpenTask(std::to_string(ThreePools), false);
	player.Pass(0.5f);
	Hear({{.iAchievementID = ThreePools, .iCurProgress = 3}}, true);
	EXPECT_FALSE(player.PassUntil([this] { return player.Sees("FenroTaskPanel/Root/Top/Title"); }, 4));
	EXPECT_FALSE(UIRootCacheManager::GetInstance().isExistTask()) << "it holds back no others";
}

TEST_F(MainTasks, ATaskThatCameWithALevelIsNotAnnouncedAgainWhenAnotherLeadsToIt)
{
	constexpr int OpenHeath = 17, OpenForest = 19, LevelOfForest = 9;
	OwnProfile()->mPlayerLevel = LevelOfForest;
	BoardSession::GetInstance();
	Ledger::GetInstance().SetMap(eMM_MainGame, 0, true);
	Hear({{.iAchievementID = OpenHeath, .iCurProgress = 1}, {.iAchievementID = OpenForest}});
	player.Pass(1 / 30.f);
	SayPaid(OpenHeath);
	ASSERT_TRUE(player.PassUntil([this] { return player.Sees("FenroTaskPanel/Root/Top/Title"); }, 30));
	player.Pass(0.5f);
	Save("one_new_task");
	EXPECT_TRUE(player.Sees("FenroTaskPanel/Root/Content/First/Name"));
	EXPECT_FALSE(player.Sees("FenroTaskPanel/Root/Content/Second/Name"));
}

TEST_F(MainTasks, WhoeverTapsOneJustWhenTheyAreSortedSeesTheOneThatHeAimedAt)
{
	Hear({{.iAchievementID = 2}, {.iAchievementID = 106}});
	player.Pass(0.2f);
	FenroMainTask::GetInstance().SetTaskOrder({106});
	player.Click(strip + "List/Container/Task");
	player.Pass(0.4f);
	EXPECT_EQ(player.Read("FenroTaskInfoPanel/Root/Frame/Title"), "Grow tulips");
}

TEST_F(MainTasks, WhoeverTapsTheOneThatIsCelebratedSeesThatOneAndNotTheOneBefore)
{
	FenroMainTask::FinishTaskAnimation({.iAchievementID = 1, .iCurProgress = 2});
	player.Pass(3);
	FenroMainTask::FinishTaskAnimation({.iAchievementID = 103, .iCurProgress = 3});
	player.Click(strip + "Finish");
	player.Pass(0.4f);
	EXPECT_EQ(player.Read("FenroTaskInfoPanel/Root/Frame/Title"), "Clear three pools");
}

TEST_F(MainTasks, TheirWindowTellsWhatTheyAreAbout)
{
	Hear({{.iAchievementID = 2}, {.iAchievementID = 106}});
	player.Pass(0.2f);
	player.Click(strip + "List/Container/Task");
	player.Pass(0.4f);
	EXPECT_EQ(player.Read("FenroTaskInfoPanel/Root/Frame/Title"), "Grow tulips");
	EXPECT_EQ(player.Read("FenroTaskInfoPanel/Root/Frame/Num"), "0/1");
	const auto flowers = ElementFactory::GetInstance().GetElementItemListByType(11);
	EXPECT_EQ(player.Find("FenroTaskInfoPanel/Root/Frame/Chain/Grid").ChildCount(), int(flowers.size()));
	Save("info_chain");
	player.Click("FenroTaskInfoPanel/Root/Frame/Close");
	player.Pass(0.5f);
	Hear({{.iAchievementID = 106}});
	player.Pass(0.2f);
	player.Click(strip + "List/Container/Task");
	player.Pass(0.4f);
	EXPECT_FALSE(player.Sees("FenroTaskInfoPanel/Root/Frame/Chain"));
	Save("info_text");
	player.Click("FenroTaskInfoPanel/Root/Frame/Find");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("FenroTaskInfoPanel"));
	OpenWindow(enFuncName_FenroTaskInfo, {2, 1});
	player.Pass(0.4f);
	Save("info_done");
	EXPECT_FALSE(player.Sees("FenroTaskInfoPanel/Root/Frame/Find")) << "there is nothing left to show";
}

// There is no board in this test: a task that leads to the board has to say that it finds nothing there.
TEST_F(MainTasks, ShowMeIsNeverSilent)
{
	std::map<int, int> tasks; // by where they lead
	for (const auto &row : PlayerFactory::GetInstance().GetAchievementItemList())
		tasks.emplace(row->mFunctionJump, row->mAchievementID);
	for (int id = 1; id < 100; id++)
		if (const auto &row = DailyTaskFactory::GetInstance().GetDayTaskItem(id))
			tasks.emplace(row->mFunctionJump, id);
	tasks.erase(0);
	EXPECT_GT(tasks.size(), 10u);
	for (auto [place, task] : tasks) {
		SampleTipsSgl::Hidden();
		CoinInfoPanel::JumpToFunction(place);
		player.Pass(0.1f);
		EXPECT_TRUE(player.Sees("SampleTips") || UIRootCacheManager::GetInstance().Peek())
			<< "task " << task << " leads to " << place;
	}
}

TEST_F(MainTasks, WorkForEnergyIsShownWhereItCostsSome)
{
	constexpr int WorkForEnergy = 5; // a task of the day
	const int place = DailyTaskFactory::GetInstance().GetDayTaskItem(WorkForEnergy)->mFunctionJump;
	const std::string &elements = PlayerFactory::GetInstance().GetFunctionOpenItem(place)->mFindElements;
	for (int element : Global::SplitToIntArray(elements, '#')) {
		const QVGame::ElementItem &row = ElementFactory::GetInstance().KindItem(element);
		EXPECT_GT(row.mPhysicalCost, 0) << element;
		EXPECT_GT(row.mHumanCost, 0) << element << " needs no bee, and is not counted";
	}
}

TEST_F(MainTasks, ANewLevelGivesItsRewardsAndThenItsTasks)
{
	int changes = 0;
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_LEVEL_CHANGE, [&changes](int, const Value &) { changes++; });
	player.Pass(2);
	BoardCounters::GetInstance().Add(eP_Exp, 15);
	EXPECT_EQ(Count(eP_Gold), 70);
	EXPECT_EQ(Count(eP_Energy), 30);
	FenroPlayerUpgradeScript::OpenTask(2, true);
	player.Pass(1);
	EXPECT_EQ(player.Read("FenroPlayerUpgrade/Root/Panel/Level"), "2");
	Save("level");
	player.Click("FenroPlayerUpgrade/Root/Frame/OK");
	player.Pass(1.5f);
	EXPECT_TRUE(player.Sees("FenroPlayerUpgrade")) << "not before the rewards have been seen";
	player.Click("FenroPlayerUpgrade/Root/Frame/OK");
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees("FenroPlayerUpgrade"));
	EXPECT_EQ(changes, 1);

	const int clover = Count(eP_Clover);
	BoardCounters::GetInstance().Set(eP_InstanceExp, 60);
	EXPECT_EQ(Count(eP_Clover), clover + 5) << "what a level of the island shows it gives as well";
}

// The test destroys a part of each window, so that the window fails when it comes to that part.
TEST_F(MainTasks, NoWindowThatFailsKeepsThePlayerOrTheOthers)
{
	const CallbacksMayFail onPurpose;
	const auto lacks = [this](const std::string &window, const std::string &part) {
		ASSERT_TRUE(player.PassUntil([&] { return player.Sees(window); }, 5)) << window;
		DestroyNow(Ref<Object>(player.Find(window).Find(part)));
	};
	const auto isGone = [] { return !UIRootCacheManager::GetInstance().Peek(); };
	Hear({{.iAchievementID = 2}});
	FenroTaskScript::OpenTask("2", false);
	lacks("FenroTaskPanel", "Root/Content/First/Name");
	EXPECT_TRUE(player.PassUntil(isGone, 5));
	FenroTaskFinishScript::OpenTask(1);
	lacks("FenroTaskFinish", "Root/Frame/BagItem");
	EXPECT_TRUE(player.PassUntil(isGone, 5));
	FenroPlayerUpgradeScript::OpenTask(2, true);
	lacks("FenroPlayerUpgrade", "Root/Panel/Rewards");
	player.Pass(3);
	player.Click("FenroPlayerUpgrade/Root/Frame/OK");
	EXPECT_TRUE(player.PassUntil(isGone, 2));
	player.Pass(2);
	EXPECT_THROW(FenroPlayerUpgradeScript::OpenTask(3, true), std::exception);
	EXPECT_TRUE(isGone());
	FenroPlayerUpgradeScript::OpenTask(4, true);
	player.Pass(0.5f);
	EXPECT_EQ(player.Read("FenroPlayerUpgrade/Root/Panel/Level"), "4");
}

TEST_F(MainTasks, WhatIsNewAtTheSameMomentNeedsOneWindowOnly)
{
	Hear({{.iAchievementID = 106}, {.iAchievementID = 3}});
	const std::vector<std::string> before = Shown();
	FenroTaskScript::OpenTask("3", false);
	FenroTaskScript::OpenTask("106", false);
	ASSERT_TRUE(player.PassUntil([this] { return player.Sees("FenroTaskPanel/Root/Top/Title"); }));
	EXPECT_TRUE(player.Sees("FenroTaskPanel/Root/Content/First/Name"));
	EXPECT_TRUE(player.Sees("FenroTaskPanel/Root/Content/Second/Name"));
	EXPECT_EQ(Shown(), before) << "after a restart they would change places";
	player.Pass(1);
	player.Click("FenroTaskPanel/Root/Top/Title");
	player.Pass(5);
	EXPECT_FALSE(player.Sees("FenroTaskPanel"));
}
