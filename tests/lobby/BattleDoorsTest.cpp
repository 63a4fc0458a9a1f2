#include "lobby/LobbyTest.h"
#include "windows/UIRootCacheManager.h"

// The lobby's doors to the battles, with a server that answers.
class BattleDoors : public LobbyTest {};

TEST_F(BattleDoors, EachOpensItsWindow)
{
	const std::pair<int, const char *> doors[] = {{61700, "LoginGuide"}, {61701, "Guide"}, {61702, "SkillGuide"},
		{61703, "TeamGuide"}, {61704, "BattlePieces"}, {61705, "BattleGuideChat"}, {61706, "GuidPanel"},
		{61707, "CommanderTrain"}, {61710, "UpSeasonLevel"}, {61712, "SeasonRewardView"}, {61720, "Room"},
		{61721, "News"}, {61722, "PasswordInput"}, {61723, "TankBuyMessageBox"}, {61730, "VornDayTask"}};
	for (const auto &[door, window] : doors) {
		OpenDoor(door);
		EXPECT_TRUE(player.Sees(window)) << window;
		UIRootCacheManager::DoClear();
		if (player.Sees(window))
			DestroyNow(Ref<Object>(player.Find(window)));
		player.Pass(0.1f);
	}
}

TEST_F(BattleDoors, AWrongPasswordIsTold)
{
	OpenDoor(61722);
	player.Click("PasswordInput/Root/Frame/Key4");
	player.Click("PasswordInput/Root/Frame/Unlock");
	player.Pass(0.5f);
	Save("wrong_password");
	EXPECT_TRUE(player.Sees("SampleTips"));
}

TEST_F(BattleDoors, TheTasksOfTheDayAreThoseOfTheServer)
{
	OpenDoor(61730);
	player.Click("VornDayTask/Root/Frame/ActivityTab");
	player.Pass(1);
	Save("tasks_served");
	EXPECT_EQ(player.Find("VornDayTask/Root/Frame/Activities/Container").ChildCount(), 7);
}
