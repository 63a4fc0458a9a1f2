#include "config/DailyTaskFactory.h"
#include "core/GlobalEventManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/ProgressBar.h"
#include "lobby/LobbyTest.h"
#include "model/Ledger.h"
#include "model/ShopSystem.h"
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

TEST_F(BattleDoors, TheDaysPointsOpenChests)
{
	constexpr int FreePresent = 375; // a row of the shop
	const auto &chests = DailyTaskFactory::GetInstance().GetVitalityRewardIDList();
	for (int i : {0, 1}) {
		chests[i]->mNeed = 50 * (i + 1);
		chests[i]->mAward = "5#0#" + std::to_string(FreePresent + i);
	}
	OwnProfile()->mTaskActivity = 60;
	OpenDoor(61730);
	const std::string bar = "VornDayTask/Root/Frame/Box/Item/";
	EXPECT_LT(std::stoi(player.Read(bar + "Progress/Text")), 60) << "it counts";
	player.Pass(1.5f);
	EXPECT_EQ(player.Read(bar + "Progress/Text"), "60");
	EXPECT_FLOAT_EQ(player.Find(bar + "Progress").Get<ProgressBar>()->Value(), 0.6f);
	Save("activity_points");
	const auto states = [&] {
		std::string states;
		for (const Ref<Object> &chest : player.Find(bar + "Chests").Children())
			states += chest->Find("Taken")->IsActive() ? 't' : chest->Find("Glow")->IsActive() ? 'r' : 's';
		return states;
	};
	EXPECT_EQ(states(), "rs");
	for (const Ref<Object> &chest : player.Find(bar + "Chests").Children())
		chest->Get<Button>()->TouchClicked();
	EXPECT_TRUE(Ledger::IsUnderway("shop " + std::to_string(FreePresent)));
	EXPECT_FALSE(Ledger::IsUnderway("shop " + std::to_string(FreePresent + 1))) << "too few points";
	OwnProfile()->mShopItemList.push_back(GSProto::ShopItem{.iProductID = FreePresent, .iAlreadyBuyCount = 1});
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, EventArgs_Buy_ShopItem_Finish{.mShopID = FreePresent});
	EXPECT_EQ(states(), "ts");
}
