#include "model/SignedIn.h"

#include "board/BoardSession.h"
#include "config/ItemFactory.h"
#include "engine/World.h"
#include "model/GameManager.h"
#include "model/ShopFactory.h"
#include "records/gs_economy.h"
#include "screens/home/FenroGoldMesssageBoxScript.h"
#include "support/PackedGame.h"

using namespace GSProto;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
AwardUnit Prop(int id, int value)
{
	return {.iType = enAwardType_Prop, .iId = id, .iVal = value};
}

// Pays, and records whether each payment has succeeded.
struct Payer {
	std::vector<bool> answers;
	void Pay(const std::vector<AwardUnit> &costs)
	{
		ShopFactory::RemoveResource(costs, [this](bool isPaid) { answers.push_back(isPaid); });
	}
};

// The server's answer to a request for diamonds.
SCMessage AnswerTo(const CMD_EXCHANGE_SOMETHING_CS &asked, int diamondsLeft, int result = 0)
{
	SCMessage answer{.iCmd = CMD_EXCHANGE_SOMETHING};
	answer.scExchangeThing = CMD_EXCHANGE_SOMETHING_SC{.iResult = result,
		.iCommand = asked.iCommand,
		.iReqID = asked.iReqID,
		.assets = AccountAssets{.iDiamond = diamondsLeft},
		.iSeqID = asked.iSeqID};
	return answer;
}
}

class Paying : public SignedIn, public Payer {
protected:
	void SetUp() override
	{
		SignedIn::SetUp();
		HearCounters(100);
		BoardSession::GetInstance();
	}
	CMD_EXCHANGE_SOMETHING_CS Asked()
	{
		World::Frame(1 / 30.f);
		const auto asked = server->Sent(CMD_EXCHANGE_SOMETHING).csExchangeThing;
		return asked ? *asked : CMD_EXCHANGE_SOMETHING_CS();
	}
};

TEST_F(Paying, TakesAllOrNothing)
{
	auto &shown = Hear<EventArgs_UIPropertyRefresh>(EVENT_UI_PROPERTY_REFRESH);
	Pay({Prop(enPropId_Gold, 60), {.iType = enAwardType_Item, .iId = CounterItem::Conch, .iVal = 10}, Prop(99, 5)});
	EXPECT_EQ(Count(eP_Gold), 40);
	EXPECT_EQ(Count(eP_Conch), 90);
	ASSERT_EQ(shown.size(), 2u);
	EXPECT_EQ(shown[0].iChangeValue, -60);

	Pay({Prop(enPropId_Gold, 10), Prop(enPropId_Clover, 101)});
	Pay({Prop(enPropId_Gold, 30), {.iType = enAwardType_Item, .iId = 1007, .iVal = 30}});
	Pay({Prop(enPropId_Diamond, 101), Prop(enPropId_Gold, 1)});
	EXPECT_THAT(answers, ElementsAre(true, false, false, false));
	EXPECT_EQ(Count(eP_Gold), 40);
	EXPECT_EQ(Asked().iReqID, 0) << "nothing was bought";
	Pay({});
	EXPECT_TRUE(answers.back());
}

TEST_F(Paying, WaitsForTheServerToTakeTheDiamonds)
{
	Pay({Prop(enPropId_Diamond, 30), Prop(enPropId_Gold, 80)});
	const auto first = Asked();
	EXPECT_EQ(first.iReqID, 30);
	EXPECT_EQ(first.iCommand, enExchange_DiamondConsume);
	Pay({Prop(enPropId_Gold, 50)});
	Pay({Prop(enPropId_Diamond, 80)});
	EXPECT_THAT(answers, ElementsAre(false, false)) << "most of the gold is spoken for, and many of the diamonds";
	EXPECT_EQ(Count(eP_Gold), 100);

	server->Say(AnswerTo(first, 70));
	server->Say(AnswerTo(first, 70));
	EXPECT_THAT(answers, ElementsAre(false, false, true));
	EXPECT_EQ(Count(eP_Gold), 20);
	EXPECT_EQ(Count(eP_Diamond), 70);
}

TEST_F(Paying, EndsWhenTheDiamondsCannotBeTaken)
{
	Pay({Prop(enPropId_Diamond, 30), Prop(enPropId_Gold, 80)});
	server->Say(AnswerTo(Asked(), 100, 1));
	EXPECT_THAT(answers, ElementsAre(false));
	Pay({Prop(enPropId_Gold, 100)});
	EXPECT_THAT(answers, ElementsAre(false, true)) << "nothing is set aside any more";
}

TEST_F(Paying, AwardsReachTheirCounters)
{
	EXPECT_FALSE(ShopFactory::AddResource({Prop(99, 5), {.iType = enAwardType_Tank, .iId = 1, .iVal = 1}}, {}));
	EXPECT_TRUE(
		ShopFactory::AddResource({Prop(enPropId_Gold, 100), {.iType = enAwardType_Item, .iId = 1007, .iVal = 50},
									 Prop(enPropId_Arena, 5), Prop(enPropId_CostIron, 1), Prop(enPropId_Diamond, 9)},
			{}));
	EXPECT_EQ(Count(eP_Gold), 250);
	EXPECT_EQ(Count(eP_GoldLifeEarned), 250);
	EXPECT_EQ(Count(eP_Energy), 106);
	EXPECT_EQ(Count(eP_Diamond), 100);
	EXPECT_EQ(Asked().iReqID, -9) << "the server keeps the diamonds";
	EXPECT_EQ(Count(eP_DiamondLifeEarned), 109);
}

// With the real windows and prices: a piece of gold costs a fraction of a diamond.
class BuyingGold : public PackedGame, public Payer {
protected:
	BuyingGold() : PackedGame("UILogin")
	{
		GameRes::Init();
		GameManager::GetInstance().CreateActorFromNet();
		BoardSession::GetInstance();
		for (ePropId id : {eP_Gold, eP_Diamond, eP_Conch})
			BoardCounters::GetInstance().Set(id, 200);
	}
	int Count(ePropId id) { return BoardCounters::GetInstance().Get(id); }

	ScriptedServer server;
};

TEST_F(BuyingGold, PaysTheRestWhenTheDiamondsAreTaken)
{
	Pay({Prop(enPropId_Diamond, 10), Prop(enPropId_Gold, 500), Prop(enPropId_Conch, 3)});
	player.Pass(0.5f);
	player.SavePicture(testing::TempDir() + "/gold_box.png");
	EXPECT_THAT(server.SentCommands(), IsEmpty());
	player.Click("GoldMessageBox/Root/Frame/Buy");
	player.Pass(1 / 30.f);
	const auto asked = server.Sent(CMD_EXCHANGE_SOMETHING).csExchangeThing;
	EXPECT_EQ(asked->iReqID, 10 + ShopFactory::DiamondsForGold(300));
	EXPECT_EQ(Count(eP_Gold), 200) << "not before the server has the diamonds";
	EXPECT_THAT(answers, IsEmpty());

	server.Say(AnswerTo(*asked, 1));
	EXPECT_THAT(answers, ElementsAre(true));
	EXPECT_EQ(Count(eP_Gold), 0);
	EXPECT_EQ(Count(eP_Conch), 197);
	player.Pass(0.5f);
	EXPECT_FALSE(UIRootCacheManager::GetInstance().Peek());
}

TEST_F(BuyingGold, CostsNoDiamondMoreThanThePriceSays)
{
	ItemFactory::GetInstance().GetItemOfCounter(eP_Gold)->mDiamondPrice = "0.07";
	EXPECT_EQ(ShopFactory::DiamondsForGold(100), 7);
	EXPECT_EQ(ShopFactory::DiamondsForGold(101), 8);
}

TEST_F(BuyingGold, EachOfferEndsForTheOneWhoAsked)
{
	Payer first;
	first.Pay({Prop(enPropId_Gold, 900)});
	Pay({Prop(enPropId_Gold, 300)});
	EXPECT_THAT(first.answers, ElementsAre(false)) << "the box is for the second one now";
	player.Pass(0.5f);
	player.Click("GoldMessageBox/Root/Frame/Buy");
	player.Pass(1 / 30.f);
	const auto asked = server.Sent(CMD_EXCHANGE_SOMETHING).csExchangeThing;
	EXPECT_EQ(asked->iReqID, ShopFactory::DiamondsForGold(100));
	server.Say(AnswerTo(*asked, 1));
	EXPECT_THAT(first.answers, ElementsAre(false));
	EXPECT_THAT(answers, ElementsAre(true));
}

TEST_F(BuyingGold, NeedsTheDiamonds)
{
	Pay({Prop(enPropId_Gold, 500)});
	player.Pass(0.5f);
	player.Click("GoldMessageBox/Root/Frame/Close");
	EXPECT_THAT(answers, ElementsAre(false));
	player.Pass(0.5f);
	BoardCounters::GetInstance().Set(eP_Diamond, 0);
	Pay({Prop(enPropId_Gold, 500)});
	player.Pass(0.5f);
	player.Click("GoldMessageBox/Root/Frame/Buy");
	EXPECT_THAT(answers, ElementsAre(false, false));
	EXPECT_EQ(Count(eP_Gold), 200);
}
