#include "config/DailyTaskFactory.h"
#include "core/NumberLists.h"
#include "login/LoginManager.h"
#include "login/UILogo.h"
#include "records/gs_board.h"
#include "screens/home/FenroStaytunedScript.h"
#include "support/HomeGame.h"
#include "ui/SignInSgl.h"
#include "windows/enFuncName.h"

// A player who comes back seven weeks later, in February. The first award of that month is an element, which waits in a
// bubble over the board.
class SignInCalendar : public HomeGame {
protected:
	SignInCalendar() { seesWindows = true; }

	void ComeBackAfter(double seconds)
	{
		player.Pass(1);
		Kill();
		server.PassTime(seconds);
		Start();
	}
	static constexpr double UntilFebruary = 49 * 86'400; // from the day on which each test begins
	// How many of these elements wait over the board.
	static int Presents()
	{
		const auto february = DailyTaskFactory::GetInstance().GetSignInItemByMonth(2);
		const int element = Global::SplitToIntArray(february.at(0)->mAward, '#').at(1);
		int count = 0;
		for (const auto &bubble : TileMapEditorManager::instance->GetMap()->bubbles)
			count += std::ranges::count(bubble->iBlockIDs, element);
		return count;
	}
	bool SeesCalendar()
	{
		return player.PassUntil([&] { return player.Sees("SignIn/Root/Frame/OK"); }, 5);
	}
};

TEST_F(SignInCalendar, BringsItsAwardOnce)
{
	EXPECT_FALSE(SeesCalendar()) << "on the first day the tutorial leads";
	ComeBackAfter(UntilFebruary);
	ASSERT_TRUE(SeesCalendar());
	player.Pass(0.5f);
	server->HoldAnswers(GSProto::CMD_SIGNIN_GETAWARD);
	for (int i = 0; i < 3; i++)
		player.Click("SignIn/Root/Frame/OK");
	server->ReleaseAnswers();
	const auto seesReward = [&] { return player.Sees("RewardsShow/Root/Frame/OK"); };
	EXPECT_TRUE(player.PassUntil([&] { return seesReward() && Presents() > 0; }, 20)) << "what the day has brought";
	EXPECT_EQ(Presents(), 1);
	player.SavePicture(testing::TempDir() + "/signin_award.png");
	EXPECT_TRUE(player.PassUntil([&] { return !seesReward() && !player.Sees("SignIn/Root/Frame/Close"); }, 5))
		<< "both go by themselves";
	ComeBackAfter(60);
	EXPECT_EQ(Presents(), 1) << "it is there after a restart";
	EXPECT_FALSE(SeesCalendar()) << "once a day";
}

TEST_F(SignInCalendar, ALostAnswerCostsNoAward)
{
	ComeBackAfter(UntilFebruary);
	ASSERT_TRUE(SeesCalendar());
	player.Pass(0.5f);
	server->HoldAnswers(GSProto::CMD_SIGNIN_GETAWARD);
	player.Click("SignIn/Root/Frame/OK");
	player.Pass(0.2f);
	server->CutConnections();
	server->ReleaseAnswers();
	EXPECT_TRUE(player.PassUntil([] { return Presents() > 0; }, 20));
	ComeBackAfter(60);
	EXPECT_EQ(Presents(), 1);
}

TEST_F(SignInCalendar, OpensWhenTheLineBreaksWhileTheBoardComes)
{
	player.Pass(1);
	Kill();
	server.PassTime(UntilFebruary);
	server->HoldAnswers(GSProto::CMD_QUERY_SIGNIN);
	Start();
	player.Pass(1);
	server->CutConnections();
	server->ReleaseAnswers();
	EXPECT_TRUE(SeesCalendar());
}

// This can happen when the machine has slept while another window was open: the calendar is due as soon as that window
// closes.
TEST_F(SignInCalendar, DoesNotOpenAtTheLogo)
{
	FenroStaytunedScript::Open();
	UIRootCacheManager::OpenTask(enFuncName_SignIn,
		[] { SignInSgl::Open({.iCurMonth = 2, .iAccSignIn = 3, .bCanGetAward = true, .iFrom = 1}); });
	LoginManager::GetInstance().ReturnToLogo();
	const auto isAtLogo = [] { return bool(UILogo::GetInstanceWithoutCreate()); };
	ASSERT_TRUE(player.PassUntil(isAtLogo, 5));
	EXPECT_FALSE(player.PassUntil([&] { return !isAtLogo() || SignInSgl::GetOpen(); }, 20) && isAtLogo());
}
