#include "board/BoardSession.h"
#include "board/UsedElements.h"
#include "config/ItemFactory.h"
#include "core/CommonConfig.h"
#include "core/GlobalEventManager.h"
#include "garden/FoundElements.h"
#include "garden/PlayerMap.h"
#include "model/GameManager.h"
#include "model/OwnPlayer.h"
#include "records/gs_economy.h"
#include "support/BoardScene.h"
#include "support/ScriptedServer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using namespace GSProto;

// What the server hears of a player's maps, and in which order.
class SavingOrder : public BoardScene {
protected:
	SavingOrder()
	{
		GameManager::GetInstance().CreateActorFromNet();
		for (int id = eP_Gold; id < eP_Num; id++)
			BoardCounters::GetInstance().SetFromServer(ePropId(id), 10);
		SignIn();
		AnswerWith({{{22, 22}, 601}});
		Heard();
	}

	void SignIn()
	{
		GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_ON_RS_AUTH_OK);
		SCMessage account{.iCmd = CMD_QUERY_ASSETS};
		account.scQueryAssets.Make().assets = AccountAssets();
		server.Say(account);
	}
	void GiveSeedling() { TileMapEditorManager::instance->Elements()->CreateBlockNear({22, 22}, 601); }

	// Returns what the server has heard since the last call. The server accepts everything.
	std::vector<std::string> Heard()
	{
		std::vector<std::string> heard;
		for (std::vector<CSMessage> sent = server.Sent(); !sent.empty(); sent = server.Sent()) {
			for (const CSMessage &message : sent)
				Take(message, heard);
			player.Pass(0.1f);
		}
		return heard;
	}

	ScriptedServer server;

private:
	void Take(const CSMessage &message, std::vector<std::string> &heard)
	{
		SCMessage answer{.iCmd = message.iCmd};
		if (const auto &layer = message.csSavePlayerDIYMap) {
			heard.push_back(
				"layer " + std::to_string(layer->iIndex) + " of " + std::to_string(layer->stPlayerMap->iGameRule));
			answer.scSavePlayerDIYMap = CMD_SAVE_PLAYER_DIY_MAP_SC{.iIndex = layer->iIndex};
		} else if (const auto &list = message.csSsavePlayerdiymapExterninfo) {
			if (list->eSaveType == enSaveMapExternInfoType_Bubble)
				heard.push_back("bubbles of " + std::to_string(list->iGameRule));
			answer.scSavePlayerdiymapExterninfo = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO_SC{.eSaveType = list->eSaveType};
		} else if (message.csChangeCoreprop) {
			heard.push_back("counters");
			answer.scChangeCoreprop = CMD_CHANGE_COREPROP_SC();
		} else if (const auto &use = message.csUseblockid) {
			return heard.push_back("use of " + std::to_string(use->iBlockID));
		} else if (const auto &question = message.csQueryPlayerDIYMap) {
			return heard.push_back("where is " + std::to_string(question->iGameRule));
		} else {
			return;
		}
		server.Say(answer);
	}
};

TEST_F(SavingOrder, WhoLeavesAMapHasSavedItFirst)
{
	GiveSeedling();
	for (int star : {671, 672})
		usedElements::Use(star, {1, 1});
	TileMapEditorManager::LoadSceneSync(eMM_Instancing1);
	player.Pass(1 / 30.f);
	EXPECT_THAT(Heard(), ElementsAre("layer 1 of 1000", "use of 671", "where is 1001"));
	server.Say({.iCmd = CMD_USEBLOCKID, .scUseblockid = CMD_USEBLOCKID_SC{.iResult = 1}});
	player.Pass(0.1f);
	EXPECT_THAT(Heard(), ElementsAre("use of 672"));
}

TEST_F(SavingOrder, ANewConnectionFirstHearsWhatIsUnsaved)
{
	PBNetworkWrapper::mCloseEvent.Raise();
	GiveSeedling();
	BoardCounters::GetInstance().Add(eP_Gold, 1);
	player.Pass(1);
	EXPECT_THAT(Heard(), IsEmpty());
	SignIn();
	player.Pass(1 / 30.f);
	EXPECT_THAT(Heard(), ElementsAre("layer 1 of 1000", "counters", "where is 1000"));

	GiveSeedling();
	player.Pass(1);
	EXPECT_THAT(Heard(), IsEmpty()) << "until the new map stands, nothing of the old one is saved";
	AnswerWith({{{22, 22}, 601}, {{21, 22}, 601}});
	EXPECT_EQ(board().Count(), 3);
	EXPECT_THAT(Heard(), ElementsAre("layer 1 of 1000"));
}

TEST_F(SavingOrder, OnASlowMachineALateAnswerDoesNotCountForNewerMoves)
{
	GiveSeedling();
	player.Pass(0.1f);
	server.Sent();
	GiveSeedling();
	for (int frame = 0; frame < CommonConfig::PingInterval; frame++) // until then the connection stays open
		World::Frame(0.1f);
	server.Say({.iCmd = CMD_SAVE_PLAYER_DIY_MAP, .scSavePlayerDIYMap = CMD_SAVE_PLAYER_DIY_MAP_SC{.iIndex = 1}});
	PBNetworkWrapper::mCloseEvent.Raise();
	EXPECT_TRUE(BoardSession::GetInstance().HasUnsaved());
}

// An answer names the list that the server has saved. A number that is no list's stands for the last list of the
// enumeration.
TEST_F(SavingOrder, AnAnswerCountsForTheListThatItNames)
{
	FoundElements::GetInstance().Load({}, {});
	for (const auto &[list, isForMarks] : {std::pair<int, bool>(enSaveMapExternInfoType_ElementAwardFlag, true),
			 {7, true}, {-1, true}, {enSaveMapExternInfoType_ActivityRecord, false}}) {
		TileMapEditorManager::SetElementAwardFlag(601);
		TileMapEditorManager::RemoveElementAwardFlag(601);
		player.Pass(0.1f);
		server.Sent();
		server.Say({.iCmd = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO,
			.scSavePlayerdiymapExterninfo = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO_SC{.eSaveType = list}});
		EXPECT_EQ(BoardSession::GetInstance().HasUnsaved(), !isForMarks) << list;
	}
}

// Land on which an element stood may be covered when the map comes the next time, e.g. by a new temple.
TEST_F(SavingOrder, WhatHasNoRoomAnyMoreWaitsInABubbleAndIsSavedThere)
{
	TileMapEditorManager::LoadSceneSync(eMM_MainGame);
	player.Pass(0.1f);
	Heard();
	constexpr int Shop = 216; // two cells wide
	AnswerWith({{{20, 20}, 601}, {{24, 24}, 602}, {{20, 26}, Shop}}, eMM_MainGame, {{24, 24}, {21, 26}});
	EXPECT_EQ(board().Count(), 1);
	ASSERT_THAT(TileMapEditorManager::instance->GetMap()->bubbles, testing::SizeIs(1));
	EXPECT_THAT(TileMapEditorManager::instance->GetMap()->bubbles[0]->iBlockIDs, ElementsAre(602, Shop));
	EXPECT_THAT(Heard(), ElementsAre("layer 1 of 1000", "bubbles of 1000"));
}

TEST_F(SavingOrder, AnElementFromTheBagWaitsForItsMap)
{
	const auto &item = ItemFactory::GetInstance().GetItem(1008);
	item->mItemType = enItemType_Element;
	item->mUseEffect = "0#2#602";
	TileMapEditorManager::LoadSceneSync(eMM_Instancing1);
	player.Pass(0.1f);
	AnswerWith({}, eMM_Instancing1);
	SCMessage used{.iCmd = CMD_ITEMBAG};
	used.scItemBag.Make().iAction = enITEMBAGType_Use;
	used.scItemBag->lstUsedItems.emplace_back(ItemInfo{.iItemID = 1008, .iCount = 2});
	server.Say(used);
	EXPECT_THAT(TileMapEditorManager::instance->GetMap()->bubbles, IsEmpty());

	TileMapEditorManager::LoadSceneSync(eMM_MainGame);
	player.Pass(0.1f);
	AnswerWith({});
	ASSERT_THAT(TileMapEditorManager::instance->GetMap()->bubbles, testing::SizeIs(1));
	EXPECT_THAT(TileMapEditorManager::instance->GetMap()->bubbles[0]->iBlockIDs, ElementsAre(602, 602));
	EXPECT_THAT(Heard(), testing::Contains("bubbles of 1000"));
}
