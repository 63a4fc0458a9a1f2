#include "model/SignedIn.h"

#include "core/BuildSystemConfig.h"
#include "core/ServerClock.h"
#include "core/TimeManager.h"
#include "model/BagSystem.h"
#include "model/TankSystem.h"
#include "records/gs_economy.h"
#include "records/gs_progress.h"
#include "support/CallbacksMayFail.h"

using namespace GSProto;
using testing::ElementsAre;

class Assets : public SignedIn {
protected:
	// Sends the server's answer to the question for the account.
	void Tell(AccountAssets assets)
	{
		SCMessage answer{.iCmd = CMD_QUERY_ASSETS};
		answer.scQueryAssets = CMD_QUERY_ASSETS_SC{.assets = std::move(assets)};
		server->Say(answer);
	}
	int LeftChests(int flags, std::vector<RecordRef<ChestItem>> chests)
	{
		Tell({.szChestList = std::move(chests), .iFlags = flags});
		return OwnProfile()->mLeftChestNum;
	}
};

TEST_F(Assets, ReachProfileBagAndBoard)
{
	BuildSystemConfig::BUILD_VERSION = "1.11.0.1000";
	Add<QVGame::Item>({.mID = 1049, .mUIArtID = "energy"});
	Add<QVGame::Equip>({.mID = 3005, .mEquipQuilty = 4, .mExp = 70});
	Load();
	auto &told = Hear<EventArgs_RefreshProperty>(EVENT_GLOBAL_REFRESH_PROPRERTY);
	TankSystem::SendQueryAssetsRequest();
	EXPECT_EQ(server->Sent(CMD_QUERY_ASSETS).csQueryAssets->iClientVersion, 1110);

	AccountAssets first{.iGold = 100, .iDiamond = 30, .iKekedou = 8, .iConch = 3};
	first.szItemList = {ItemInfo{.iItemID = 1049, .iCount = 2}, ItemInfo{.iItemID = 3005, .iCount = 1, .iLevel = 6}};
	Tell(first);
	EXPECT_EQ(OwnProfile()->mGold, 100);
	EXPECT_EQ(OwnProfile()->mCocoaBeans, 8);
	EXPECT_EQ(Count(eP_Gold), 100);
	EXPECT_EQ(Count(eP_Conch), 3);
	EXPECT_THAT(told, testing::SizeIs(2)) << "that there is something new, and the new figures";
	const auto bag = OwnSystem<BagSystem>();
	EXPECT_EQ(bag->GetSameItemCount(1049), 2);
	EXPECT_EQ(bag->GetItemInfo(1049)->mTextureIcon, "energy");
	const ShopItemRef sword = bag->GetItemInfoByUUID(1 << 16 | 3005);
	EXPECT_EQ(sword->mEnShopType, enShopItemType_Equip);
	EXPECT_EQ(sword->iLevel, 5);
	EXPECT_EQ(sword->iQuilty, 4);

	Tell({.iGold = 700, .iDiamond = 40});
	EXPECT_EQ(OwnProfile()->mGold, 700);
	EXPECT_EQ(Count(eP_Gold), 100) << "the board knows better by now";
	EXPECT_EQ(Count(eP_Diamond), 40);
	EXPECT_EQ(bag->GetItemInfo(1049), ShopItemRef());
}

TEST_F(Assets, GiveTheLevelOnceAfterTheLogin)
{
	for (int level : {1, 2, 3})
		Add<QVGame::Exp>({.mID = level, .mPlayerExp = 100});
	Load();
	Tell({.iArenaMoney = 150});
	EXPECT_EQ(OwnProfile()->mPlayerLevel, 2);
	Tell({.iArenaMoney = 250});
	EXPECT_EQ(OwnProfile()->mPlayerLevel, 2);
}

TEST_F(Assets, StartTheTimers)
{
	Add<QVGame::Global>({.mID = enGlobal::KEY_LUCKY_GUY_SHOPID, .mValue1 = "71"});
	Load();
	Tell({.szShopedItemList = {ShopItem{.iProductID = 71, .iLeftTime = 50}}, .iTokenChestLeftTime = 900});
	const TimeManager &timers = TimeManager::GetInstance();
	EXPECT_EQ(timers.GetLeftTimeById(TimeEventDef::Event_TokenLeftTime), 900);
	EXPECT_EQ(timers.GetLeftTimeById(TimeEventDef::Event_HealthyExpireTime), 50);
	Tell({});
	EXPECT_EQ(timers.GetLeftTimeById(TimeEventDef::Event_TokenLeftTime), 900);

	Tell({.playerAction = stPlayerAction{.iComposeEquipmentLeft = 10}});
	World::Frame(3);
	TimeManager::GetInstance().PassTime(5);
	World::Frame(0.1f);
	EXPECT_EQ(OwnProfile()->mBlackSmith->iComposeEquipmentLeft, 2) << "the smith works on while the game rests";
}

TEST_F(Assets, SayInWhichZoneTheServersDayEnds)
{
	constexpr std::int64_t Noon = 1'700'049'600; // UTC
	Load();
	ServerClock::m_ServerTimeMS = Noon * 1000;
	Tell({.iTimeZone = -5});
	EXPECT_EQ(ServerClock::GetTimeToMidnightS(), (12 + 5) * 3600);
	EXPECT_EQ(TimeManager::GetInstance().GetLeftTimeById(TimeEventDef::Event_Time), Noon - 5 * 3600);
}

TEST_F(Assets, CountTheChestsThatAreLeft)
{
	Add<QVGame::Global>({.mID = enGlobal::KEY_BOX_UNLOCKORDER, .mValue1 = "1#2#3#4#5#6"});
	Load();
	EXPECT_EQ(LeftChests(4, {ChestItem{.iChestId = 6}}), 12 - 2 - 6);
	EXPECT_EQ(LeftChests(0, {ChestItem{.iChestId = 1}, ChestItem{.iChestId = 6}}), 12);
	EXPECT_EQ(LeftChests(0, {ChestItem{.iChestId = 99}}), 12) << "an unknown one changes nothing";
}

TEST_F(Assets, ThatWereRefusedChangeNothing)
{
	Load();
	Tell({.iGold = 100});
	server->Sent();
	SCMessage answer{.iCmd = CMD_QUERY_ASSETS};
	answer.scQueryAssets = CMD_QUERY_ASSETS_SC{.iResult = 1, .assets = AccountAssets{.iGold = 5}};
	server->Say(answer);
	EXPECT_EQ(OwnProfile()->mGold, 100);
	EXPECT_THAT(server->Sent(), testing::IsEmpty());
	answer.scQueryAssets = {};
	const CallbacksMayFail mayFail;
	server->Say(answer);
	EXPECT_EQ(OwnProfile()->mGold, 100);
}

TEST_F(Assets, KeepAnEmptyPlaceInALineUp)
{
	Load();
	const auto heroes = OwnSystem<TankSystem>();
	const auto &army = heroes->SetFightArmyInfoList(0, {TankInfoCommander{.iTankID = 3}, TankInfoCommander{}});
	EXPECT_THAT(army, testing::SizeIs(2));
	EXPECT_EQ(army[0]->mTankID, 0) << "not owned";
}
