#include "board/BoardSession.h"
#include "board/Reached.h"
#include "elements/TuvoLayer.h"
#include "garden/TaskReports.h"
#include "garden/rules/Search.h"
#include "model/PlayInfoData.h"
#include "net/PBNetworkWrapper.h"
#include "net/Request.h"
#include "screens/economy/CoinInfoPanel.h"
#include "screens/home/FenroMainTask.h"
#include "screens/home/FenroTaskItemScript.h"
#include "screens/home/FenroTaskScript.h"
#include "support/HomeGame.h"
#include "tutorial/ShownMove.h"
#include "windows/enFuncName.h"

// The first minutes of a new player, with the server that counts them.
class TaskRoad : public HomeGame {
protected:
	TaskRoad() { seesWindows = true; }

	static constexpr int First = 101, Next = 102;

	static int Progress(int task) { return FenroMainTask::GetInstance().GetTaskProgress(task); }
	static int Gold() { return BoardCounters::GetInstance().Get(eP_Gold); }
	void Restart()
	{
		player.Pass(0.2f);
		Kill();
		Start();
		player.Pass(0.5f);
	}
	void PressWhenItComes(const std::string &button)
	{
		ASSERT_TRUE(player.PassUntil([&] { return player.Sees(button); })) << button;
		player.Pass(2.2f); // A new level can be closed when its rewards fly.
		player.SavePicture(testing::TempDir() + "/road_" + button.substr(0, button.find('/')) + ".png");
		player.Click(button);
	}
	// Waits for a note beside the board, which closes by itself.
	void ReadWhenItComes(const std::string &note)
	{
		ASSERT_TRUE(player.PassUntil([&] { return player.Sees(note + "/Root"); })) << note;
		player.Pass(0.5f);
		player.SavePicture(testing::TempDir() + "/road_" + note + ".png");
		ASSERT_TRUE(player.PassUntil([&] { return !player.Sees(note); }, 10)) << note;
	}
};

TEST_F(TaskRoad, TheFirstTaskComesWithTheShopAndLeadsOn)
{
	player.Pass(0.5f);
	EXPECT_EQ(Progress(First), -1);
	CombineThree(201, {32, 22});
	ReadWhenItComes("FenroTaskPanel");
	EXPECT_EQ(Progress(First), 0);
	CombineThree(851, {36, 24});
	Restart();
	EXPECT_EQ(Progress(First), 0);

	const int gold = Gold();
	CombineThree(852, {32, 25});
	CombineThree(853, {36, 26});
	EXPECT_TRUE(FenroMainTask::GetInstance().isCompleteTask(First));
	EXPECT_EQ(Gold(), gold + 20 + 50) << "for the task and for level 2";
	EXPECT_TRUE(player.PassUntil([this] { return player.Sees("FenroTaskFinish/Root"); }));
	PressWhenItComes("FenroPlayerUpgrade/Root/Frame/OK");
	ReadWhenItComes("FenroTaskPanel");
	EXPECT_EQ(Progress(Next), 0);

	Restart();
	EXPECT_TRUE(FenroMainTask::GetInstance().isCompleteTask(First));
	EXPECT_EQ(Progress(Next), 0);
	EXPECT_EQ(Gold(), gold + 20 + 50) << "for the task and for level 2";
	player.SavePicture(testing::TempDir() + "/road.png");
}

// The server has opened the task, but the game has not yet put the element of the task onto the board.
TEST_F(TaskRoad, WhatATaskBringsComesOnceWhenTheLineBreaks)
{
	constexpr int Task = 173, Jar = 3051;
	// A screen that opens just then sends requests before the sign-in, and the server refuses them.
	PBNetworkWrapper::mConnectEvent.Add([](bool) {
		for (int i = 0; i < 3; i++)
			SendRequest(GSProto::CMD_DAY_TASK_REQ);
	});
	server->HoldAnswers(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_CREATE);
	FenroTaskScript::CreateTask(std::to_string(Task));
	player.Pass(0.5f);
	for (int breaks = 0; breaks < 2; breaks++) {
		server->CutConnections();
		server->ReleaseAnswers();
		player.Pass(1);
	}
	ASSERT_TRUE(player.PassUntil([] { return BoardStands() && !BoardSession::GetInstance().HasUnsaved(); }));
	int jars = Near({32, 22}, Jar).size();
	for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
		jars += std::ranges::count(bubble->iBlockIDs, Jar);
	EXPECT_EQ(jars, 1);

	server->BreakLine(0, Line::RequestLost);
	TaskReports::playerArchiveAdd("13051");
	EXPECT_TRUE(player.PassUntil([] { return FenroMainTask::GetInstance().isCompleteTask(Task); }));
}

TEST_F(TaskRoad, ShowMeLeadsToTheLandThatIsAskedFor)
{
	for (const auto &[task, area] : {std::pair(157, 103), {19, 106}}) {
		OpenWindow(enFuncName_FenroTaskInfo, {task, 0});
		player.Pass(0.5f);
		player.SavePicture(testing::TempDir() + "/land_task_" + std::to_string(area) + ".png");
		player.Click("FenroTaskInfoPanel/Root/Frame/Find");
		player.Pass(2);
		const std::vector<Cell> cells = board().GetLand().CellsOf(area);
		const Cell ahead = boardView::CellAt(board().GetLand(), boardView::Middle());
		EXPECT_TRUE(std::ranges::count(cells, ahead)) << ahead.x << " " << ahead.y;
		player.SavePicture(testing::TempDir() + "/land_" + std::to_string(area) + ".png");
	}
	EXPECT_TRUE(player.Sees("FenroUnLockFenroTip")) << "land of a later level tells what it waits for";
}

class FifthLevel : public HomeGame {
protected:
	FifthLevel() : HomeGame(false, false, 5) {}
};

TEST_F(FifthLevel, ShowMeLeadsToTheSignOfLandThatLacksMagicSticksAndStaysThere)
{
	constexpr int LongBeach = 104, WantedThere = 643;
	reached::Find(WantedThere);
	player.Pass(3);
	ASSERT_TRUE(board().GetLand().IsInMist(LongBeach));
	seesWindows = true;
	const Vec3 sign = FindObject("unlock_104")->Position();
	CoinInfoPanel::ShowLand(LongBeach);
	player.Pass(1.5f);
	player.SavePicture(testing::TempDir() + "/land_sign.png");
	EXPECT_LT(glm::distance(boardView::Middle(), sign), 2);
	player.Pass(5);
	EXPECT_LT(glm::distance(boardView::Middle(), sign), 2);
}

TEST_F(FifthLevel, TheStripOfTasksLooksTheSameAfterARestart)
{
	const auto shown = [this] {
		std::vector<int> tasks;
		for (const Ref<FenroTaskItemScript> &item : player.Find("UILoginRoot").GetAllBelow<FenroTaskItemScript>())
			tasks.push_back(item->TaskID());
		return tasks;
	};
	player.Pass(1);
	const std::vector<int> before = shown();
	EXPECT_GT(before.size(), 1u);
	Kill();
	Start();
	player.Pass(1);
	EXPECT_EQ(shown(), before);
}

TEST_F(FifthLevel, EachOfTheLevelsThatComeAtOnceBringsItsTasksOnce)
{
	constexpr int OfSixth = 180, OfSeventh = 186;
	const auto has = [](int task) { return FenroMainTask::GetInstance().GetTaskProgress(task) >= 0; };
	int told = 0;
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_UI_STACK_CHANGE, [&told](int, const Value &args) {
		const auto &change = CargoOf<EventArgs_UI_STACK_Change>(args);
		told += change.bIsPush && change.NowTopFunc && change.NowTopFunc->mFunc == enFuncName_FenroTask;
	});
	player.Pass(1);
	server->HoldAnswers(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_CREATE); // the server takes its time
	BoardCounters::GetInstance().Add(eP_Exp, 120 + 170);
	player.Pass(2);
	server->ReleaseAnswers();
	EXPECT_TRUE(player.PassUntil([&] { return has(OfSixth) && has(OfSeventh); }, 10));
	EXPECT_EQ(told, 2);
}

// After a reconnection, the game knows the tasks before it knows the level.
TEST_F(FifthLevel, ALevelThatIsReadWhileTheLineComesBackBringsItsTasks)
{
	constexpr int OfSixth = 180;
	player.Pass(1);
	seesWindows = true;
	BoardCounters::GetInstance().Add(eP_Exp, 120);
	ASSERT_TRUE(player.PassUntil([this] { return player.Sees("FenroPlayerUpgrade"); }));
	player.Pass(1);
	server->DelayAnswers(1000);
	server->CutConnections();
	ASSERT_TRUE(player.PassUntil([] { return PlayInfoData::iCurrentLevel() == 0; }));
	UIRootCacheManager::DoClear();
	EXPECT_TRUE(player.PassUntil([] { return FenroMainTask::GetInstance().GetTaskProgress(OfSixth) >= 0; }));
}

// The tasks are asked for as soon as the line is back.
TEST_F(FifthLevel, TheTasksOfALevelAreAnnouncedAlsoWhenTheLineBreaksWhileItIsRead)
{
	player.Pass(1);
	seesWindows = true;
	BoardCounters::GetInstance().Add(eP_Exp, 120);
	ASSERT_TRUE(player.PassUntil([this] { return player.Sees("FenroPlayerUpgrade"); }));
	server->CutConnections();
	player.Pass(3);
	UIRootCacheManager::DoClear();
	EXPECT_TRUE(player.PassUntil([this] { return player.Sees("FenroTaskPanel/Root"); }, 5));
}

TEST_F(FifthLevel, EachOfThreeTasksThatComeAtOnceIsAnnounced)
{
	player.Pass(1);
	seesWindows = true;
	FenroTaskScript::OpenTask("432#457#488", true);
	for (int note : {1, 2}) { // there is room for two tasks in each
		EXPECT_TRUE(player.PassUntil([this] { return player.Sees("FenroTaskPanel/Root"); }, 10)) << note;
		EXPECT_TRUE(player.PassUntil([this] { return !player.Sees("FenroTaskPanel/Root"); }, 10)) << note;
	}
}

// He has finished a task, and asks for the next one before the first is celebrated.
TEST_F(FifthLevel, WhoeverAsksToBeShownSomethingKeepsTheFingerAndTheNoteThatIsAboutToCome)
{
	player.Pass(1);
	seesWindows = true;
	FenroTaskScript::OpenTask("180", true);
	player.Pass(0.5f);
	ASSERT_TRUE(ShownMove::Show(0));
	EXPECT_TRUE(player.PassUntil([this] { return player.Sees("FenroTaskPanel/Root"); }, 3));
	player.Pass(0.5f);
	EXPECT_TRUE(ShownMove::IsShown());
	EXPECT_TRUE(player.PassUntil([this] { return !player.Sees("FenroTaskPanel"); }, 5)) << "it closes by itself";
}

TEST_F(FifthLevel, ATaskThatIsJustBeingToldLetsOthersFinish)
{
	player.Pass(1);
	seesWindows = true;
	FenroTaskScript::OpenTask("180", true);
	player.Pass(0.5f);
	GuidePanelSgl::PlayRoleDialog(1, {});
	player.Pass(3);
	EXPECT_TRUE(GuidePanelSgl::IsTalking());
	GuidePanelSgl::Hidden();
	EXPECT_TRUE(player.PassUntil([this] { return player.Sees("FenroTaskPanel/Root"); }, 2));
}

TEST_F(FifthLevel, TheDoorToTheSmallWorkersComesWithTheFirstOne)
{
	const std::string door = "UILoginRoot/Panel/Container/TopRight/PetHouse";
	player.Pass(3);
	ASSERT_FALSE(player.Sees(door));
	TuvoLayer::GetInstance().CreateElementTuvo(701, Vec3(0));
	EXPECT_TRUE(player.Sees(door));
}

class FifthLevelWithGuides : public HomeGame {
protected:
	FifthLevelWithGuides() : HomeGame(false, true, 5) { seesWindows = true; }
	static int Guide() { return GuideManager::GetInstance().mCurrentGuide; }
};

TEST_F(FifthLevelWithGuides, NoTutorialBeginsWhileSomebodyTalks)
{
	GuideManager::GetInstance().Clear();
	GuidePanelSgl::PlayRoleDialog(1, {});
	GuideManager::GetInstance().CheckGuide();
	player.Pass(10);
	EXPECT_TRUE(GuidePanelSgl::IsTalking());
	EXPECT_EQ(Guide(), enGuide_GuideMax);
}

TEST_F(FifthLevelWithGuides, WhoAsksToBeShownSomethingIsNotLedElsewhere)
{
	constexpr int Tent = 643, Splinter = 733;
	const auto points = [this] { return player.Sees("GuidePanel/Root/Finger13"); };
	ASSERT_TRUE(player.PassUntil([this] { return player.Sees("FenroLoginReward"); }));
	UIRootCacheManager::GoBack();
	LookAt(TileMapEditorManager::instance->Elements()->GetBlock(CellsOf(board(), Splinter).at(0)));
	ASSERT_TRUE(player.PassUntil(
		[&] {
			if (GuidePanelSgl::IsTalking())
				player.Click({400, 600});
			return Guide() == enGuide_GuideComposeMagicCrystal && points();
		},
		30));
	EXPECT_TRUE(player.Sees("UILoginRoot/Panel/Container/BottomRight/Market")) << "who begins here has been there";
	ASSERT_TRUE(ShownMove::Show(Tent)) << "a tutorial that only points lets him have his way";
	player.Pass(1);
	const Vec3 shown = boardView::Middle();
	player.Pass(20);
	EXPECT_TRUE(ShownMove::IsShown() && points());
	EXPECT_LT(glm::distance(boardView::Middle(), shown), 0.1f) << "he may still look at it";
	player.Click({700, 40}); // the board receives a tap beside the counters
	player.PassUntil([] { return GuideManager::GetInstance().ShowsMoreThanArrows(); }, 20);
	EXPECT_TRUE(GuideManager::GetInstance().ShowsMoreThanArrows()) << "the tutorial goes on";
}

// The connection breaks when the shop is found, and the server does not open its task.
TEST_F(TaskRoad, AFindWhoseTaskWasLostAsksAgain)
{
	server->HoldAnswers(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_CREATE);
	server->RefuseNext(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_CREATE);
	CombineThree(201, {32, 22});
	server->CutConnections();
	server->ReleaseAnswers();
	EXPECT_TRUE(player.PassUntil([] { return Progress(First) == 0; }));
}

// The server has given the reward, but its answer is lost. The game learns of it from the server's list of tasks.
TEST_F(TaskRoad, ABrokenConnectionNeitherLosesNorDoublesAReward)
{
	seesWindows = false;
	CombineThree(201, {32, 22});
	CombineThree(851, {36, 24});
	CombineThree(852, {32, 25});
	const int gold = Gold();
	server->HoldAnswers(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE);
	CombineThree(853, {36, 26});
	server->CutConnections();
	server->ReleaseAnswers();
	// Until the server has sent the counters again, they read -1.
	ASSERT_TRUE(player.PassUntil([] { return Progress(Next) == 0 && Gold() >= 0; }));
	EXPECT_EQ(Gold(), gold + 20 + 50);
}
