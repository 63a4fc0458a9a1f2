#include "config/ItemFactory.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"
#include "records/gs_economy.h"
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
