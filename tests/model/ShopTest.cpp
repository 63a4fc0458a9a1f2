#include "core/LocalConstKey.h"
#include "core/ServerClock.h"
#include "model/BagSystem.h"
#include "model/PlayerNotes.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "model/SignedIn.h"
#include "records/gs_economy.h"
#include "support/ScriptedServices.h"

using testing::ElementsAre;
using testing::IsEmpty;

class Shop : public SignedIn {
protected:
	void SetUp() override
	{
		SignedIn::SetUp();
		OwnProfile()->mUUID = "me";
		OwnProfile()->mPlayerLevel = 5;
		ServerClock::m_ServerTimeMS = 1'000'000;
	}
	void AddOffer(const std::string &id, const std::string &condition, int limit = 0, int item = 0)
	{
		static int order;
		Add<QVGame::Store>({.mID = id,
			.mPrice = 4.99f,
			.mOrderID = ++order,
			.mGiftConditions = condition,
			.mGameItem = item,
			.mLimitTimeGift = limit});
	}
	std::vector<std::string> Offered(const GiftFilter &filter)
	{
		std::vector<std::string> ids;
		for (const auto &row : ShopFactory::GetInstance().GetCompleteConditionsStoreGift(filter))
			ids.push_back(row->mID);
		return ids;
	}
};

TEST_F(Shop, FindsProductsByTheirNameInEveryBuild)
{
	AddOffer("com.kestrolan.vornmarch.pack1", "");
	Load();
	const ShopFactory &shop = ShopFactory::GetInstance();
	EXPECT_EQ(shop.GetStoreItem("com.kestrolan.fenro.pack1")->mID, "com.kestrolan.fenro.pack1");
	EXPECT_TRUE(shop.GetStoreItem("pack1"));
	EXPECT_EQ(shop.StoreProductPrice("pack2"), 0);
}

TEST_F(Shop, ConditionsOfAnOffer)
{
	struct {
		const char *condition;
		GiftFilter filter;
		bool holds;
	} cases[] = {
		{"", {}, false}, {"1#5", {}, true}, {"1#6", {}, false}, {"1", {}, false}, {"1#many", {}, false},
		{"9#1", {}, false}, {"1#6|1#4", {}, true}, {"1#4&1#6", {}, false}, {"1#5", {.iFiltrateLevel = 5}, true},
		{"1#4", {.iFiltrateLevel = 5}, false}, {"1#4", {.iFiltrateElementID = 5}, false},
		{"1#6|3#0", {.iFiltrateLevel = 6}, true},
		{"3#0|1#5", {.iFiltrateLevel = 5}, false}, // the first condition decides before the level is checked
	};
	Load();
	for (const auto &one : cases)
		EXPECT_EQ(ShopFactory::CheckCondition(one.condition, one.filter), one.holds) << one.condition;
}

TEST_F(Shop, OffersOncePerTimeAndNotWhatThePlayerHas)
{
	AddOffer("a.pack1", "1#5", 3600);
	AddOffer("a.pack2", "1#5", 0, 77);
	AddOffer("a.pack3", "1#4");
	Load();
	EXPECT_THAT(Offered({.iFiltrateLevel = 5}), ElementsAre("a.pack1", "a.pack2"));
	OwnSystem<BagSystem>()->ChangeBagItemCount(77, 1);
	EXPECT_THAT(Offered({.iFiltrateLevel = 5}), ElementsAre("a.pack1"));

	EXPECT_FALSE(ShopFactory::CheckGiftStoreTime("a.pack1"));
	ShopFactory::GetInstance().CheckLevelGift(5, true);
	EXPECT_EQ(PlayerNotes::Get("a.pack1"), "4600");
	ServerClock::m_ServerTimeMS = 4'599'000;
	EXPECT_TRUE(ShopFactory::CheckGiftStoreTime("a.pack1"));
	ShopFactory::GetInstance().CheckLevelGift(5, true);
	EXPECT_EQ(PlayerNotes::Get("a.pack1"), "4600") << "it is still on offer";
	ServerClock::m_ServerTimeMS = 4'600'000;
	EXPECT_FALSE(ShopFactory::CheckGiftStoreTime("a.pack1"));
}

TEST_F(Shop, TellsWhatWasBought)
{
	Add<QVGame::Shop>({.mID = 12, .mItemType = 3});
	Load();
	auto &told = Hear<EventArgs_Buy_ShopItem_Finish>(EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH);
	GSProto::SCMessage answer{.iCmd = GSProto::CMD_BUY_SHOPITEM};
	answer.scBuyShopItem =
		GSProto::CMD_BUY_SHOPITEM_SC{.updateAssets = GSProto::AccountAssets{.iGold = 9}, .iShopID = 12};
	server->Say(answer);
	ASSERT_EQ(told.size(), 1u);
	EXPECT_EQ(told[0].shopType, 3);
	EXPECT_EQ(OwnProfile()->mGold, 9);
	EXPECT_THAT(server->SentCommands(), ElementsAre(GSProto::CMD_REQ_ITEMBAG_INFO));
	answer.scBuyShopItem->iResult = 1;
	server->Say(answer);
	EXPECT_EQ(told.size(), 1u);
}

TEST_F(Shop, AsksWhatTheOtherShopsHave)
{
	using namespace GSProto;
	for (int tab : {ShopSystem::enShopTab_Skin, ShopSystem::enShopTab_Topup, ShopSystem::enShopTab(5)})
		ShopSystem::SendShopItemQuery(tab);
	EXPECT_THAT(server->SentCommands(), ElementsAre(CMD_QUERY_SHOP, CMD_QUERY_STORELIST));

	auto &products = Hear<EventArgs_ShopRefresh>(EVENT_SHOP_QUERY_REFRESH);
	server->Say({.iCmd = CMD_QUERY_STORELIST,
		.scStoreList = CMD_QUERY_STORELIST_SC{.szStoreList = {StoreItem{.strProductID = "a.pack1"}}}});
	ASSERT_EQ(products.size(), 1u);
	EXPECT_EQ(products[0].data.at(0)->strProductID, "a.pack1");

	auto &ofTheDay = Hear<EventArgs_ShopEveryDayRefresh>(EVENT_SHOP_QUERY_EVERYDAY_REFRESH);
	auto &special = Hear<EventArgs_ShopSpecialRefresh>(EVENT_TUVO_SHOP_QUERY_REFRESH);
	for (int result : {1, 0}) {
		server->Say(
			{.iCmd = CMD_QUERY_EVERYDAY_SHOP, .scQueryEverydayShop = CMD_QUERY_EVERYDAY_SHOP_SC{.iResult = result}});
		server->Say({.iCmd = CMD_QUERY_SPECIAL_SHOP,
			.scQuerySpecialShop =
				CMD_QUERY_SPECIAL_SHOP_SC{.iResult = result, .updateAssets = AccountAssets{.iGold = 5 + result}}});
	}
	EXPECT_EQ(ofTheDay.size(), 1u) << "a refusal tells nothing";
	EXPECT_EQ(special.size(), 1u);
	EXPECT_EQ(OwnProfile()->mGold, 5);
}

TEST_F(Shop, RealMoneyIsReportedOnce)
{
	AddOffer("a.pack1", "");
	Load();
	auto &analytics = Script<ScriptedGameAnalytics, GameAnalytics>();
	auto &told = Hear<EventArgs_Buy_Product_Finish>(EVENT_BUY_PRODUCT_FINISH);
	Preferences::SetText("orderSn", "order7");
	Preferences::SetText(LocalConstKey::UserUUID, "me");
	GSProto::SCMessage answer{.iCmd = GSProto::CMD_BUY_PRODUCT};
	answer.scBuyProduct = GSProto::CMD_BUY_PRODUCT_SC{.strProductID = "a.pack1"};
	server->Say(answer);
	EXPECT_THAT(analytics.heard, testing::Contains("paid me order7 499 USD Android_pack1"));
	EXPECT_THAT(analytics.heard, testing::Contains(testing::StartsWith("first_interaction_iap")));
	analytics.heard.clear();
	answer.scBuyProduct->iResult = 1;
	server->Say(answer);
	EXPECT_THAT(analytics.heard, IsEmpty());
	ASSERT_EQ(told.size(), 2u);
	EXPECT_TRUE(told[0].bIsOk);
	EXPECT_FALSE(told[1].bIsOk);
	SetService<GameAnalytics>(nullptr);
}
