#include "config/LocManager.h"
#include "core/GlobalEventManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "lobby/RoomWindows.h"
#include "lobby/SeasonWindows.h"
#include "lobby/UIBuyTankMessageBoxSgl.h"
#include "lobby/UIPassworldInput.h"
#include "lobby/cells/BattlePieces.h"
#include "lobby/cells/RoomRecords.h"
#include "lobby/guide/GestureGuides.h"
#include "lobby/guide/UILoginGuide.h"
#include "lobby/guide/UITeamGuide.h"
#include "lobby/tasks/VornDayTaskScript.h"
#include "model/Ledger.h"
#include "model/ServerEvents.h"
#include "records/gs_battle_room.h"
#include "records/gs_progress.h"
#include "screens/home/UIDayTaskItemScript.h"
#include "support/HomeScreen.h"
#include "support/ScreenTest.h"
#include "support/ScriptedServer.h"
#include "tutorial/GuideWindows.h"

struct Tidy : ScreenTest {
	using ScreenTest::ExpectTidy;
};

// The windows that are left of the older game's battles, over today's home screen.
class BattleWindows : public HomeScreen {
protected:
	std::string Picture(const std::string &path) const
	{
		return std::string(player.Find(path).Get<Sprite>()->SpriteName());
	}
};

TEST_F(BattleWindows, TheSeasonShowsTheLevelAndTheWayToTheNext)
{
	struct {
		int points;
		const char *level, *way;
		float part;
		const char *first, *second; // rewards
	} cases[] = {
		{0, "1", "0/100", 0, "100", ""},
		{100, "2", "0/200", 0, "300", "5"},
		{450, "3", "150/400", 0.375f, "500", "10"},
		{900, "4", "Max", 1, "1000", "25"},
	};
	const std::string page = "SeasonRewardView/Root/Frame/Page1/";
	float place = 0;
	for (const auto &season : cases) {
		OwnProfile()->mSeasonPoints = season.points;
		VornSeasonRewardViewSgl::Open();
		player.Pass(0.4f);
		EXPECT_EQ(player.Read(page + "Season/Level/Label"), season.level);
		EXPECT_EQ(player.Read(page + "Season/Progress/Text"), season.way);
		EXPECT_FLOAT_EQ(player.Find(page + "Season/Progress").Get<ProgressBar>()->Value(), season.part);
		EXPECT_EQ(player.Read(page + "Now/Prizes/Number0"), season.first);
		EXPECT_EQ(player.Sees(page + "Now/Prizes/Number1"), season.second[0] != 0);
		if (season.points == 100)
			place = player.Find(page + "Now/Prizes").LocalPosition().x;
		if (season.points > 100) {
			EXPECT_EQ(player.Find(page + "Now/Prizes").LocalPosition().x, place) << "it does not wander";
		}
	}
	EXPECT_TRUE(player.Sees(page + "Next/Highest"));
	Save("season");
	player.Click(page + "Help");
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees(page));
	Save("season_rules");
	player.Click("SeasonRewardView/Root/Frame/Close");
	player.Pass(0.3f);
	EXPECT_FALSE(player.Sees("SeasonRewardView"));
}

TEST_F(BattleWindows, ANewLevelStaysUntilItHasBeenSeen)
{
	VornUpSeasonLevelSgl::Open(450, true);
	player.Pass(0.5f);
	const std::string stars = "UpSeasonLevel/Root/Frame/Season/Stars/";
	EXPECT_TRUE(player.Sees(stars + "Star0/Gold"));
	EXPECT_FALSE(player.Sees(stars + "Star2/Gold")) << "the last star comes later";
	player.Click("UpSeasonLevel/Root/Frame/OK");
	player.Pass(1.4f);
	EXPECT_TRUE(player.Sees(stars + "Star2/Gold"));
	Save("level_won");
	player.Click("UpSeasonLevel/Root/Frame/OK");
	player.Pass(0.3f);
	EXPECT_FALSE(player.Sees("UpSeasonLevel"));

	VornUpSeasonLevelSgl::Open(450, false);
	player.Pass(0.5f);
	EXPECT_TRUE(player.Sees(stars + "Star2/Gold")) << "of a level that is lost, all show at once";
	Save("level_lost");
}

TEST_F(BattleWindows, ALockedRoomAsksForItsPassword)
{
	ScriptedServer server;
	NewObject("Door").Add<LockedRoomDoor>();
	const std::string frame = "PasswordInput/Root/Frame/";
	Tell(EVENT_GLOBAL_OPENPASSAORLDINPUT, EventArgs_FuncInfo{.mRoomPW = "40", .mRoomID = 7});
	player.Pass(0.4f);
	player.Click(frame + "Unlock");
	EXPECT_TRUE(player.Sees("PasswordInput")) << "nothing was typed";
	player.Pass(4);
	for (const char *key : {"Key4", "Key0", "Key7"})
		player.Click(frame + key);
	EXPECT_EQ(player.Read(frame + "Field/Value"), "***");
	Save("password");
	player.Click(frame + "Delete");
	player.Click(frame + "Unlock");
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees("PasswordInput"));
	const GSProto::CSMessage sent = server.Sent(GSProto::CMD_JOIN_ROOM);
	ASSERT_TRUE(sent.joinRoom);
	EXPECT_EQ(sent.joinRoom->iRoomID, 7);
	EXPECT_EQ(sent.joinRoom->iPassWD, 40);

	UIPassworldInputSgl::Open({});
	player.Pass(0.4f);
	player.Click(frame + "Key1");
	UIPassworldInputSgl::Open({});
	EXPECT_EQ(player.Read(frame + "Field/Value"), "") << "every opening begins empty";
}

TEST_F(BattleWindows, AHeroIsOfferedWithItsPrice)
{
	std::vector<enClickType> answers;
	UIBuyTankMessageBoxSgl::Open({.mMessageBoxType = enMessageBoxType::enType_OK,
									 .mTitle = "A new hero",
									 .mContent = "Badger",
									 .mMidBtnDes = "Buy",
									 .mCost = 500,
									 .mTankTexture = "renwu5-adapt",
									 .mEnMonetaryUnitType = enMonetaryUnitType_ArenaMoney},
		OnEventCallBack([&](enClickType answer) { answers.push_back(answer); }));
	player.Pass(0.4f);
	const std::string frame = "TankBuyMessageBox/Root/Frame/";
	EXPECT_EQ(player.Read(frame + "Price/Label"), "500");
	EXPECT_EQ(Picture(frame + "Price/Icon"), "ic_gems4");
	EXPECT_FALSE(player.Sees(frame + "Left"));
	Save("hero_offer");
	player.Click(frame + "Middle");
	EXPECT_EQ(answers, std::vector{enClickType::enType_YES});
	EXPECT_TRUE(player.Sees("TankBuyMessageBox")) << "whoever asked closes it";
	player.Click(frame + "Close");
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees("TankBuyMessageBox"));
}

TEST_F(BattleWindows, TasksThatAreReadyComeFirst)
{
	ScriptedServer server;
	VornDayTaskSgl::Open();
	player.Pass(0.3f);
	EXPECT_EQ(server.SentCommands(), std::vector<int>{GSProto::CMD_DAY_TASK_REQ});
	GSProto::CMD_DAY_TASK_REQ_SC answer{.iResult = 0};
	constexpr int Ready = 1, UnderWay = 2, Taken = 3, ForCard = 23;
	const std::pair<int, int> tasks[] = {{1, Taken}, {2, Ready}, {3, UnderWay}, {4, Ready}, {ForCard, Ready}};
	for (const auto &[id, status] : tasks)
		answer.stTaskDataList.push_back(GSProto::DayTaskData{.iTaskID = id, .iGetRewardStatus = status});
	Tell(EVENT_PLAYERINFO_REFRESHDAILYTASK, EventArgs_PlayerDailyTaskQueue{answer});
	player.Pass(0.6f);
	Save("battle_tasks_every_day");
	const Ref<Object> locked = player.Find("VornDayTask/Root/Frame/DayTasks/Container").Child(0);
	EXPECT_FALSE(locked->Find("Collect")->IsActive());
	locked->Find("Lock")->Get<Button>()->TouchClicked();
	player.Pass(0.5f);
	player.Click("MessageBox/Root/Frame/Right");
	player.Pass(0.5f);
	player.Click("FenroBuyMonthCard/Root/Frame/Close");
	player.Pass(0.5f);
	player.Click("VornDayTask/Root/Frame/ActivityTab");
	player.Pass(1);
	Save("battle_tasks");
	std::string statuses;
	const Ref<Object> list = player.Find("VornDayTask/Root/Frame/Activities/Container");
	for (const Ref<Object> &cell : list->Children())
		statuses += cell->Find("Collect")->IsActive() ? 'r' : cell->Find("Done")->IsActive() ? 't' : 'u';
	EXPECT_EQ(statuses, "rrut");
	player.Click("VornDayTask/Root/Frame/Close");
	player.Pass(0.2f);
	EXPECT_FALSE(player.Sees("VornDayTask"));
}

// Lists of tasks can show achievements in the same cells.
TEST_F(BattleWindows, AnAchievementIsTakenInItsCell)
{
	VornDayTaskSgl::Open();
	const RecordRef<GSProto::CMD_DAY_TASK_REQ_SC> tasks{{.stTaskDataList = {GSProto::DayTaskData{.iTaskID = 21}}}};
	Tell(EVENT_PLAYERINFO_REFRESHDAILYTASK, EventArgs_PlayerDailyTaskQueue{tasks});
	player.Pass(0.5f);
	const Ref<Object> cell = player.Find("VornDayTask/Root/Frame/DayTasks/Container").Child(0);
	constexpr int BerryPlant = 101;
	struct {
		int progress;
		bool isTaken;
		const char *shown;
	} const cases[] = {{0, false, "Go"}, {1, false, "Collect"}, {1, true, "Done"}};
	for (const auto &[progress, isTaken, shown] : cases) {
		cell->Get<UIDayTaskItemScript>()->SetDisPlay2(
			GSProto::AchievementItem{.iAchievementID = BerryPlant, .iCurProgress = progress, .bGetReward = isTaken});
		for (const std::string button : {"Go", "Trade", "Lock", "Collect", "Done"})
			EXPECT_EQ(cell->Find(button)->IsActive(), button == shown) << button;
		if (shown == std::string("Collect")) {
			Save("achievement_cell");
			cell->Find("Collect")->Get<Button>()->TouchClicked();
			EXPECT_TRUE(Ledger::IsUnderway("task " + std::to_string(BerryPlant)));
		}
	}
}

// This also saves a picture of each window in both languages, for developers to look at.
TEST_F(BattleWindows, NoTextLeavesItsPlace)
{
	struct {
		const char *name;
		std::function<void()> open;
	} windows[] = {
		{"SeasonRewardView", [] { VornSeasonRewardViewSgl::Open(); }},
		{"UpSeasonLevel", [] { VornUpSeasonLevelSgl::Open(450, false); }},
		{"PasswordInput", [] { UIPassworldInputSgl::Open({}); }},
		{"VornDayTask", [] { VornDayTaskSgl::Open(); }},
		{"Room", [] { VornRoomSgl::Open(); }},
		{"News", [] { VornNewsSgl::Open(); }},
		{"LoginGuide", [] { UILoginGuideSgl::Open(1); }},
		{"Guide", [] { UIGuideSgl::Open("animation2"); }},
		{"SkillGuide", [] { UISkillGuideSgl::Open(); }},
		{"TeamGuide", [] { UITeamGuideSgl::Open(); }},
		{"CommanderTrain", [] { GuideTrainSgl::Open(); }},
	};
	for (int language : {1, 2}) {
		LocManager::SetLanguage(language);
		for (const auto &[name, open] : windows) {
			open();
			player.Pass(1);
			const std::string what = name + std::to_string(language);
			Save("tidy_" + what);
			Object &frame = player.Find(std::string(name) + "/Root/Frame");
			for (const char *onTheEdge : {"OK", "Unlock"})
				if (const Ref<Object> button = frame.Find(onTheEdge))
					button->SetActive(false);
			Tidy::ExpectTidy(frame, what);
			DestroyNow(Ref<Object>(player.Find(name)));
			UIRootCacheManager::DoClear();
			player.Pass(0.1f);
		}
	}
}

TEST_F(BattleWindows, TheFirstGuideSpeaksBeforeItGoesOn)
{
	ScriptedServer server;
	const std::string frame = "LoginGuide/Root/Frame/";
	UILoginGuideSgl::Open(0);
	player.Pass(0.5f);
	EXPECT_FALSE(player.Sees(frame + "Page0/Start"));
	player.Pass(1.5f);
	Save("login_guide");
	player.Click(frame + "Page0/Start");
	EXPECT_TRUE(player.Sees(frame + "Page1"));
	EXPECT_FALSE(player.Sees(frame + "Page0"));
	player.Click(frame + "Keep");
	player.Pass(0.1f);
	EXPECT_FALSE(server.Sent(GSProto::CMD_REQ_IF_SKIP_GUID).csReqIfSkip->bSkipGuid);
	EXPECT_TRUE(player.Sees("LoginGuide"));
	player.Click(frame + "Skip");
	player.Pass(0.1f);
	EXPECT_TRUE(server.Sent(GSProto::CMD_REQ_IF_SKIP_GUID).csReqIfSkip->bSkipGuid);
	EXPECT_FALSE(player.Sees("LoginGuide"));
}

TEST_F(BattleWindows, GesturesTakeTurns)
{
	const std::string frame = "Guide/Root/Frame/";
	UIGuideSgl::Open("animation2");
	player.Pass(1.4f);
	EXPECT_TRUE(player.Sees(frame + "Throw/Skill"));
	Save("gesture_skill");
	for (const char *button : {"Right", "Left", "Left"}) {
		const bool wasSkill = player.Sees(frame + "Throw/Skill");
		player.Click(frame + button);
		player.Pass(0.3f);
		EXPECT_NE(player.Sees(frame + "Throw/Skill"), wasSkill) << button;
	}
	Save("gesture");
	UISkillGuideSgl::Open();
	player.Pass(0.4f);
	Save("skill_guide");
	UIGuideSgl::PopHidden();
	player.Click("SkillGuide/Root/Frame/OK");
	player.Pass(0.1f);
	EXPECT_TRUE(player.Sees("Guide")) << "another window lay over it";
	UIRootCacheManager::GoBack(); // closes the window, and turns no page
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees("Guide"));
}

TEST_F(BattleWindows, ThePlayOfTheTeamsEndsByItself)
{
	const std::string scores = "TeamGuide/Root/Frame/Scores/";
	UITeamGuideSgl::Open();
	player.Pass(1);
	EXPECT_FALSE(player.Sees(scores));
	player.Pass(11);
	Save("team_guide");
	const int score = std::stoi(player.Read(scores + "Right"));
	EXPECT_GT(score, 10);
	EXPECT_LT(score, 100);
	player.Pass(5);
	EXPECT_EQ(player.Read(scores + "Right"), "100");
	player.Pass(7);
	EXPECT_FALSE(player.Sees("TeamGuide"));
}

TEST_F(BattleWindows, AllPiecesLieOnOneTable)
{
	OwnProfile()->mName = "Ann";
	OwnProfile()->mUUID = "ann";
	BattlePiecesSgl::Open();
	player.Pass(1.2f);
	for (int i = 0; i < 6; i++) {
		Save("pieces_" + std::to_string(i));
		player.Pass(1.5f);
	}
	const std::string ranks = "BattlePieces/Root/Frame/Ranks/";
	EXPECT_EQ(Picture(ranks + "One/Bg"), "band_kuang_general");
	EXPECT_EQ(Picture(ranks + "Two/Bg"), "band_kuang_mine");
	EXPECT_EQ(player.Read(ranks + "Three/Down"), "1");
	EXPECT_FALSE(player.Sees(ranks + "Three/Up"));
	player.Click("BattlePieces/Root/Frame/Close");
	player.Pass(0.1f);
	EXPECT_FALSE(player.Sees("BattlePieces"));
}

TEST_F(BattleWindows, OlderTutorialsStillWork)
{
	ScriptedServer server;
	int ends = 0;
	RoleDialogSgl::Open()->Open(0, 1, [&](int) { ends++; }, 0);
	player.Pass(0.4f);
	Save("talk");
	player.Click("BattleGuideChat/Words/LeftTalk/Skip");
	player.Pass(2);
	EXPECT_EQ(ends, 1);
	EXPECT_FALSE(player.Sees("BattleGuideChat"));

	const Ref<GuideTrainScript> training = GuideTrainSgl::Open();
	player.Pass(1.2f);
	Save("training");
	constexpr int ForTutorial = 1;
	for (int result : {1, 0}) {
		const GSProto::CMD_CREATE_ROOM_SC room{.iResult = result, .iRoomType = ForTutorial};
		training->HandleCreateRoomEvent({room});
		const GSProto::CSMessage sent = server.Sent(GSProto::CMD_ROOM_START);
		EXPECT_EQ(sent.startRoom && sent.startRoom->bGuideBattle, result == 0)
			<< "the battle begins once there is a room";
	}
}
