#include "support/HomeServer.h"
#include "board/BoardSession.h"
#include "login/GameRes.h"
#include "login/LoginManager.h"
#include "login/ServerMessages.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"
#include "model/ShopFactory.h"
#include "model/TankSystem.h"
#include "net/PBNetworkWrapper.h"
#include "net/QVNetworkManager.h"
#include "net/Request.h"
#include "records/gs_hero.h"
#include "records/gs_login.h"
#include "records/gs_rune.h"
#include "support/PackedGame.h"
#include "windows/UINetTipsSgl.h"

// The player's data with the game's own tables, and the server that players have at home.
class WithServer : public PackedGame {
protected:
	WithServer() : PackedGame("UILogin")
	{
		GameRes::Init();
		GameManager::GetInstance().CreateActorFromNet();
		BoardSession::GetInstance();
		PBNetworkWrapper::Init();
		PBNetworkWrapper::Connect("127.0.0.1", server->Port());
		Wait([] { return QVNetworkManager::GetSocketState() == enSocketState_Connected; });
		LoginManager::GetInstance().SetLoginState(enLoginState_ConnetedFastRs);
		SendRequest(GSProto::CMD_RS_AUTH, &GSProto::CSMessage::reqAuth, {.accountInfo = GSProto::GameAccount()});
		TankSystem::SendQueryAssetsRequest();
		Wait([] { return BoardCounters::GetInstance().IsKnown(eP_Gold); });
	}
	void Wait(const std::function<bool()> &isDone) { ASSERT_TRUE(player.PassUntil(isDone)); }
	int Count(ePropId id) { return BoardCounters::GetInstance().Get(id); }

	HomeServer server;
};

TEST_F(WithServer, KeepsTheDiamonds)
{
	const int diamonds = Count(eP_Diamond), gold = Count(eP_Gold);
	ASSERT_GT(diamonds, 10);
	ASSERT_GT(gold, 20);
	std::optional<bool> isPaid;
	auto note = [&](bool answer) { isPaid = answer; };
	const std::vector<GSProto::AwardUnit> price = {
		{.iType = 1, .iId = 2, .iVal = 10}, {.iType = 1, .iId = 1, .iVal = 20}};
	ShopFactory::RemoveResource(price, note);
	EXPECT_FALSE(isPaid);
	Wait([&] { return isPaid.has_value(); });
	EXPECT_TRUE(*isPaid);
	EXPECT_EQ(Count(eP_Diamond), diamonds - 10);
	EXPECT_EQ(Count(eP_Gold), gold - 20);

	isPaid.reset();
	server->RefuseNext(GSProto::CMD_EXCHANGE_SOMETHING);
	ShopFactory::RemoveResource(price, note);
	Wait([&] { return isPaid.has_value(); });
	EXPECT_FALSE(*isPaid);
	EXPECT_EQ(Count(eP_Gold), gold - 20);
}

TEST_F(WithServer, WhateverACombineEarnsTheWaitForItEnds)
{
	const int diamonds = Count(eP_Diamond);
	GSProto::SCMessage answer{.iCmd = GSProto::CMD_GETAWARD_TANK};
	answer.scGetawardTank.Make().iResult = 1;
	UINetTipsSgl::Show();
	HearServer(answer);
	EXPECT_FALSE(player.Sees("NetTips"));
	EXPECT_EQ(Count(eP_Diamond), diamonds) << "no figures came with it";

	answer.scGetawardTank->updateAssets.Make().iDiamond = diamonds + 1;
	HearServer(answer);
	EXPECT_EQ(Count(eP_Diamond), diamonds + 1);
}

TEST_F(WithServer, TheRunesOfAChestShowOneByOne)
{
	GSProto::SCMessage answer{.iCmd = GSProto::CMD_OPEN_CHEST};
	answer.scOpenChest.Make().stResultList.emplace_back(
		GSProto::OpenChestResult{.iRuneItemID = 1007, .iRuneItemCount = 3});
	HearServer(answer);
	EXPECT_EQ(player.Find("RewardsShow/Root/Frame/List/Grid").ChildCount(), 3);
}
