#include "config/ItemFactory.h"
#include "core/GlobalEventManager.h"
#include "model/GameManager.h"
#include "model/HeroEvents.h"
#include "model/OwnPlayer.h"
#include "model/ShopSystem.h"
#include "model/TankSystem.h"
#include "net/PBNetworkWrapper.h"
#include "records/gs_economy.h"
#include "records/gs_message.h"
#include "records/gs_shared.h"
#include "support/ScreenTest.h"
#include "ui/CostItem.h"
#include "ui/QVGridScript.h"
#include "ui/SignInSgl.h"
#include "ui/UIRewardsShowSgl.h"

class RewardsTest : public ScreenTest {
protected:
	static RecordRef<GSProto::AwardUnit> Award(int type, int id, int count)
	{
		RecordRef<GSProto::AwardUnit> award;
		award.Make() = {.iType = type, .iId = id, .iVal = count};
		return award;
	}
	static void Open(const std::vector<RecordRef<GSProto::AwardUnit>> &awards, Handler<> closed = {})
	{
		UIRewardsShowSgl::Open(ItemFactory::GetInstance().ShopItemsOf(awards), closed);
	}
	const std::string grid = "RewardsShow/Root/Frame/List/Grid";
};

TEST_F(RewardsTest, PopUpOneAfterTheOther)
{
	int closed = 0;
	using namespace GSProto;
	Open({Award(enAwardType_Prop, 1, 500), Award(enAwardType_Item, 1051, 1), Award(enAwardType_Element, 604, 3)},
		Handler<>([&] { closed++; }));
	player.Click("RewardsShow/Root/Frame/OK");
	EXPECT_TRUE(player.Sees("RewardsShow")) << "the tap was meant for what lay there before";
	player.Pass(0.3f);
	EXPECT_LT(player.Find(grid).Child(2).LocalScale().x, 0.1f);
	player.Pass(0.5f);
	EXPECT_EQ(player.Read(grid), "500");
	Open({Award(enAwardType_Prop, 2, 30), Award(enAwardType_Element, 642, 1), Award(enAwardType_Element, 665, 12)});
	player.Pass(2);
	EXPECT_EQ(player.Find(grid).ChildCount(), 6);
	Save("rewards");

	Open({});
	player.Click("RewardsShow/Root/Frame/OK");
	EXPECT_FALSE(player.Sees("RewardsShow"));
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek());
}

TEST_F(RewardsTest, EachWhoOpenedHearsOfTheEndOnce)
{
	using namespace GSProto;
	std::string heard;
	RecordRef<ItemInfo> gold;
	gold.Make() = {.iItemID = 1007, .iCount = 40};
	const ::ShopItemInfo bud{.mID = 604, .mEnShopType = enShopItemType_Element, .mOwnCount = 2};
	UIRewardsShowSgl::Open(std::vector{bud}, Handler<>([&] { heard += "first "; }), "Bought",
		ItemFactory::GetInstance().ShopItemsOf({gold}));
	Open({Award(enAwardType_Prop, 2, 30)}, Handler<>([&] { heard += "second "; }));
	player.Pass(1);
	EXPECT_EQ(player.Read("RewardsShow/Root/Frame/Title"), "Bought");
	player.Click("RewardsShow/Root/Frame/OK");
	EXPECT_EQ(heard, "first second ");
	player.Pass(1);
	EXPECT_EQ(player.Read(grid), "40") << "what belongs to the first list comes after it";
	player.Click("RewardsShow/Root/Frame/OK");
	EXPECT_FALSE(player.Sees("RewardsShow"));
	EXPECT_EQ(heard, "first second ");
}

// A chest of the battle modes, and heroes who have risen or begin anew.
TEST_F(RewardsTest, WhatTheServerBringsIsSeen)
{
	using namespace GSProto;
	GameManager::GetInstance().CreateActorFromNet();
	OwnSystem<TankSystem>()->mTankItemInfoList = {
		TankItemInfo{.mTankID = 7, .mTankUUID = 7}, TankItemInfo{.mTankID = 7, .mTankUUID = 8}};
	int refreshed = 0, bought = 0;
	GlobalEventManager &events = GlobalEventManager::GetInstance();
	events.SubscribeEvent(EVENT_TUVO_HERO_QUILTY_REFRESH, [&](int, const Value &) { refreshed++; });
	events.SubscribeEvent(EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, [&](int, const Value &) { bought++; });
	const auto closeAfter = [this](const char *texts) {
		player.Pass(1);
		EXPECT_EQ(player.Read(grid), texts);
		player.Click("RewardsShow/Root/Frame/OK");
	};

	constexpr int battleChest = 9102;
	PBNetworkWrapper::Tell({.iCmd = CMD_BUY_SHOPITEM,
		.scBuyShopItem =
			CMD_BUY_SHOPITEM_SC{.iShopID = battleChest, .szAwardList = {Award(enAwardType_Prop, 1, 500)}}});
	EXPECT_EQ(bought, 1);
	closeAfter("500");

	std::vector<RecordRef<stSeniorTankUpgrade>> risen = {
		stSeniorTankUpgrade{.iTankUUID = 7, .iNewLv = 2}, stSeniorTankUpgrade{.iTankUUID = 8, .iNewLv = 3}};
	PBNetworkWrapper::Tell({.iCmd = CMD_TANK_SENIOR_UPGRADE,
		.scTankSeniorUpgrade = CMD_TANK_SENIOR_UPGRADE_SC{.lstSeniorTankUpgrade = risen, .iAwardGold = 40}});
	EXPECT_EQ(refreshed, 1);
	player.Pass(1);
	EXPECT_EQ(player.Find(grid).ChildCount(), 2);
	player.Click("RewardsShow/Root/Frame/OK");
	closeAfter("40");

	PBNetworkWrapper::Tell(
		{.iCmd = CMD_TANK_DEMOTE, .scTankDemote = CMD_TANK_DEMOTE_SC{.iTankUUID = 7, .iAwardGold = 30}});
	EXPECT_EQ(refreshed, 2);
	closeAfter("30");
	EXPECT_FALSE(player.Sees("RewardsShow"));
}

TEST_F(RewardsTest, ACellSaysWhatItHoldsWhileItIsHeld)
{
	using namespace GSProto;
	Open({Award(enAwardType_Prop, 1, 500), Award(enAwardType_Element, 604, 3), Award(enAwardType_Item, 3001, 1)});
	player.Pass(1);
	constexpr const char *words[] = {"[ffe48a]Gold", "[ffe48a]Bouquet", "[ffe48a]Ladle[-]\nFor a strong arm"};
	for (int i : {0, 1, 2}) {
		player.Find(grid).Child(i).SetName("Cell" + std::to_string(i));
		player.Press(player.PlaceOf(grid + "/Cell" + std::to_string(i)));
		player.Pass(0.1f);
		EXPECT_EQ(player.Read("CommonTip").find(words[i]), 0u) << player.Read("CommonTip");
		Save("tip_" + std::to_string(i));
		player.Release();
		player.Pass(0.1f);
		EXPECT_FALSE(player.Sees("CommonTip"));
	}
}

TEST_F(RewardsTest, ACostIsRedWhenThePlayerHasTooLittle)
{
	using namespace GSProto;
	GameManager::GetInstance().CreateActorFromNet();
	OwnProfile()->mGold = 300;
	Ref<Object> cell = AddChild(
		player.Find("UILoginRoot/UIRootCache"), AssetBundleMgr::GetAssetObject(BundleKind::Ui, "CostItem").Template());
	const Ref<CostItem> cost = cell->Get<CostItem>();
	cost->SetDisplay({.iType = enAwardType_Prop, .iId = enPropId_Gold, .iVal = 300});
	EXPECT_TRUE(CostItem::ExecuteCostDetection({cost}));
	cost->SetDisplay({.iType = enAwardType_Prop, .iId = enPropId_Gold, .iVal = 500});
	EXPECT_EQ(cost->LackValue(), 200);
	EXPECT_FALSE(CostItem::ExecuteCostDetection({cost}));
	EXPECT_TRUE(player.Sees("MessageBox")) << "more gold is offered";
}

TEST_F(RewardsTest, TheCalendarKnowsWhatWasTaken)
{
	SignInSgl::Open({.iCurMonth = 2, .iAccSignIn = 3, .bCanGetAward = true, .iFrom = 1});
	Save("signin");
	const auto &days = player.Find("SignIn/Root/Frame/List").Get<QVGridScript>()->Cells();
	auto state = [&](int day) { return static_cast<SignInItemScript &>(*days.at(day)).GetState(); };
	using enum SignInItemScript::State;
	EXPECT_EQ(days.size(), 29);
	EXPECT_EQ(std::vector({state(2), state(3), state(4)}), std::vector({HaveGet, CanGet, Normal}));
	SignInSgl::GetOpen()->TakeDay({});
	EXPECT_EQ(std::vector({state(3), state(4)}), std::vector({HaveGet, Normal}));
	EXPECT_FALSE(player.Sees("SignIn/Root/Frame/OK")) << "once a day";
	player.Pass(2.5f);
	EXPECT_FALSE(player.Sees("SignIn")) << "nothing is left to do there";
}
