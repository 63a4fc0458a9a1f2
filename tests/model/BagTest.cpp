#include "model/SignedIn.h"

#include "board/BoardSession.h"
#include "engine/World.h"
#include "model/BagSystem.h"
#include "records/gs_economy.h"

using testing::ElementsAre;

class Bag : public SignedIn {
protected:
	void Use(std::vector<int> items, int result = 0)
	{
		GSProto::SCMessage answer{.iCmd = GSProto::CMD_ITEMBAG};
		auto &body = answer.scItemBag.Make();
		body.iResult = result;
		body.iAction = GSProto::enITEMBAGType_Use;
		body.updateAssets = GSProto::AccountAssets();
		for (int item : items)
			body.lstUsedItems.emplace_back(GSProto::ItemInfo{.iItemID = item});
		server->Say(answer);
	}
	std::vector<int> Bought()
	{
		BoardSession::GetInstance();
		World::Frame(1 / 30.f);
		std::vector<int> rows;
		for (const GSProto::CSMessage &message : server->Sent())
			if (message.buyShopItem)
				rows.push_back(message.buyShopItem->iShopID);
		return rows;
	}
	const Ref<BagSystem> &bag() { return mBag = OwnSystem<BagSystem>(); }

private:
	Ref<BagSystem> mBag;
};

TEST_F(Bag, FindsItsRows)
{
	Add<QVGame::Item>({.mID = 7, .mItemType = GSProto::enItemType_Element});
	Add<QVGame::Item>({.mID = 9});
	Load();
	bag()->SetBagContiner({ShopItemInfo{.mID = 7, .mEnShopType = GSProto::enShopItemType_Item, .mOwnCount = 2},
		ShopItemInfo{.mID = 7, .mOwnCount = 5}, ShopItemInfo{.mID = 9, .mEnShopType = GSProto::enShopItemType_Item}});
	EXPECT_EQ(bag()->GetSameItemCount(7), 2) << "the first row counts";
	EXPECT_EQ(bag()->GetSameItemCount(8), 0);
	EXPECT_THAT(bag()->GetShopItemInfoListByType(GSProto::enItemType_Element), testing::SizeIs(1));
	EXPECT_THAT(bag()->GetShopItemInfoListByShopType(GSProto::enShopItemType_Item), testing::SizeIs(2));
	const auto &told = Hear<int>(EVENT_SHOP_REFRESH);
	bag()->ChangeBagItemCount(7, 3);
	bag()->ChangeBagItemCount(8, 1);
	EXPECT_THAT(told, testing::SizeIs(2));
	EXPECT_EQ(BagSystem::GetBagItemInfo(7)->mOwnCount, 3);
	EXPECT_EQ(BagSystem::GetBagItemInfo(8)->mOwnCount, 1);
}

TEST_F(Bag, AUsedPackBecomesWhatTheShopHasForIt)
{
	Add<QVGame::Item>({.mID = 1, .mUseEffect = "1#2001"});
	Add<QVGame::Item>({.mID = 2, .mItemType = GSProto::enItemType_Element, .mUseEffect = "1#2002"});
	Add<QVGame::Item>({.mID = 3, .mUseEffect = "2#2003"});
	Add<QVGame::Item>({.mID = 4, .mUseEffect = "1#nothing"});
	Load();
	auto &told = Hear<int>(EVENT_ITEMBAG);
	Use({1, 2, 3, 4, 5});
	EXPECT_THAT(Bought(), ElementsAre(2001));
	EXPECT_THAT(told, testing::SizeIs(1));
	Use({1}, 1);
	EXPECT_THAT(Bought(), testing::IsEmpty());
	EXPECT_THAT(told, testing::SizeIs(1));
}

TEST_F(Bag, TakesAPriceAndSaysWhatIsMissing)
{
	Add<QVGame::Item>({.mID = 1007, .mDiamondPrice = "0.1"});
	Add<QVGame::Item>({.mID = 5, .mDiamondPrice = "1.5"});
	Load();
	HearCounters(60);
	struct Case {
		std::vector<GSProto::AwardUnit> costs;
		std::vector<int> missing;
		int diamonds;
	};
	const GSProto::AwardUnit gold{.iType = 1, .iId = 1, .iVal = 100}, item{.iType = 2, .iId = 5, .iVal = 3},
		diamonds{.iType = 1, .iId = 2, .iVal = 50};
	for (const Case &price : {Case{{gold}, {40}, 4}, {{item}, {3}, 5}, {{gold, item}, {40, 3}, 9}, {{diamonds}, {}, 50},
			 {{{.iType = 1, .iId = 1, .iVal = 50}}, {}, 0}}) {
		std::vector<GSProto::AwardUnit> missing;
		std::vector<enClickType> answers;
		int need = -1;
		BagSystem::isCostAssets(price.costs, missing, need, [&](enClickType answer) { answers.push_back(answer); });
		EXPECT_EQ(need, price.diamonds);
		std::vector<int> amounts;
		for (const auto &line : missing)
			amounts.push_back(line.iVal);
		EXPECT_EQ(amounts, price.missing);
		if (price.missing.empty() && need > 0)
			EXPECT_THAT(answers, testing::IsEmpty()) << "the server has the diamonds";
		else
			EXPECT_THAT(answers, ElementsAre(need == 0 ? enClickType::enType_YES : enClickType::enType_NO))
				<< "no box can be shown here";
	}
	EXPECT_EQ(Count(eP_Gold), 10);
}
