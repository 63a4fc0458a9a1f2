#include "screens/home/FenroMainTask.h"
#include "support/HomeGame.h"

// The first minutes of a new player, with the server that counts them.
class TaskRoad : public HomeGame {
protected:
	TaskRoad() { seesWindows = true; }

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
		player.Pass(1);
		player.SavePicture(testing::TempDir() + "/road_" + button.substr(0, button.find('/')) + ".png");
		player.Click(button);
	}
};

TEST_F(TaskRoad, TheFirstTaskIsDoneByCombiningAndLeadsOn)
{
	player.Pass(0.5f);
	EXPECT_EQ(Progress(1), 0);
	CombineThree(601, {22, 22});
	EXPECT_EQ(Progress(1), 1);
	Restart();
	EXPECT_EQ(Progress(1), 1);

	const int gold = Gold();
	CombineThree(601, {22, 22});
	EXPECT_TRUE(FenroMainTask::GetInstance().isCompleteTask(1));
	EXPECT_EQ(Gold(), gold + 20);
	PressWhenItComes("FenroTaskFinish/Root/Frame/OK");
	PressWhenItComes("FenroTaskPanel/Root/Bkg/Frame/OK");
	player.Pass(2.5f);
	EXPECT_EQ(Progress(2), 0);
	EXPECT_EQ(Progress(3), 0);

	Restart();
	EXPECT_TRUE(FenroMainTask::GetInstance().isCompleteTask(1));
	EXPECT_EQ(Progress(3), 0);
	EXPECT_EQ(Gold(), gold + 20);
	player.SavePicture(testing::TempDir() + "/road.png");
}

// The answer to the reward is lost; the server is asked again, and nothing is given twice.
TEST_F(TaskRoad, ABrokenConnectionNeitherLosesNorDoublesAReward)
{
	CombineThree(601, {22, 22});
	const int gold = Gold();
	server->HoldAnswers(GSProto::CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE);
	CombineThree(601, {22, 22});
	server->CutConnections();
	server->ReleaseAnswers();
	// Until the counters have come again, too, they read -1.
	ASSERT_TRUE(player.PassUntil([] { return Progress(3) == 0 && Gold() >= 0; }));
	EXPECT_EQ(Gold(), gold + 20);
}
