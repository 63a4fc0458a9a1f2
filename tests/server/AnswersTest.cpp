#include "server/Answers.h"

#include "engine/Gzip.h"
#include "engine/Text.h"
#include "net/HomeUser.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_login.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"
#include "records/gs_social.h"
#include "server/Account.h"
#include "support/TimeZoneOf.h"

#include <gmock/gmock.h>

using namespace GSProto;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {
constexpr std::int64_t Day = 86'400'000;
}

// One player, a small world, and a clock that the test moves.
class Answers : public testing::Test {
protected:
	Answers()
	{
		data.shop.mSzDataList = {
			QVGame::ShopItem{
				.mID = 1, .mItemID = 2001, .mCount = 3, .mItemType = 1, .mBuyCount = 2, .mClientCost = "1#1#50"},
			QVGame::ShopItem{.mID = 2, .mItemID = 601, .mItemType = 13},
			QVGame::ShopItem{.mID = 3, .mItemID = 601, .mItemType = 13, .mBuyCount = 1, .mClientCost = "1#1#0"},
			QVGame::ShopItem{.mID = 4, .mItemID = 671, .mItemType = 13, .mBuyCount = 1, .mClientCost = "1#1#0"},
			QVGame::ShopItem{.mID = 5, .mItemID = 601, .mItemType = 13, .mUnLockTime = 21600, .mClientCost = "1#1#0"}};
		data.store.mSzDataList = {QVGame::StoreItem{.mID = "com.kestrolan.fenro.pack1", .mValue = 100},
			QVGame::StoreItem{.mID = "com.kestrolan.fenro.pack7", .mType = 5, .mGameItem = 2029},
			QVGame::StoreItem{.mID = "com.kestrolan.fenro.pack8", .mValue = 300, .mType = 5}};
		data.mainTasks.mSzDataList = {QVGame::AchievementItem{.mAchievementID = 101,
										  .mMaxProgress = 3,
										  .mReward = "1#2#5#1#1#50",
										  .mProgressConditions = 2012,
										  .mNextTaskId = "102"},
			QVGame::AchievementItem{.mAchievementID = 102, .mMaxProgress = 2, .mProgressConditions = 2013}};
		for (int id = 1; id <= 9; id++)
			data.dayTasks.mSzDataList.push_back(
				QVGame::DayTaskItem{.mID = id, .mAward = "1#2#1", .mGoal = 2, .mType = 3, .mTaskFinishType = 122});
		data.loginDays.mSzDataList = {QVGame::SevenDayAwardItem{.mDayID = 1}};
		data.values.mSzDataList = {QVGame::GlobalItem{.mID = 140, .mValue1 = "7"},
			QVGame::GlobalItem{.mID = 374, .mValue1 = "com.kestrolan.fenro.pack8"},
			QVGame::GlobalItem{.mID = 375, .mValue1 = "4"}};
		data.settings.checkSignIn = [](const GameAccount &account) {
			return account.customAccount->userSid != "thief";
		};
		LogIn("");
	}

	std::vector<SCMessage> AskAll(const CSMessage &question)
	{
		Request request{question, account, data, now, store};
		AnswerRequest(request);
		return request.answers;
	}
	SCMessage Ask(const CSMessage &question) { return AskAll(question).at(0); }
	SCMessage Ask(int command) { return Ask(CSMessage{.iCmd = command}); }

	void LogIn(const std::string &id, const std::string &signedInAs = "")
	{
		CSMessage question{.iCmd = CMD_RS_AUTH};
		question.reqAuth.Make().accountInfo = Account(id, signedInAs);
		account = Ask(question).scAuth->strUUID;
	}
	static GameAccount Account(const std::string &id, const std::string &signedInAs)
	{
		GameAccount account{.strUUID = id};
		if (!signedInAs.empty()) {
			account.iAccountType = enAccountType_CUSTOM;
			account.customAccount = AccountCustom{.channelKey = "google", .userSid = signedInAs};
		}
		return account;
	}
	int Diamonds() { return Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->iDiamond; }
	int Exchange(int diamonds)
	{
		CSMessage question{.iCmd = CMD_EXCHANGE_SOMETHING};
		question.csExchangeThing = CMD_EXCHANGE_SOMETHING_CS{.iReqID = diamonds, .iCommand = enExchange_DiamondConsume};
		return Ask(question).scExchangeThing->iResult;
	}
	RecordRef<CMD_BUY_SHOPITEM_SC> Buy(int shopId)
	{
		CSMessage question{.iCmd = CMD_BUY_SHOPITEM};
		question.buyShopItem.Make().iShopID = shopId;
		return Ask(question).scBuyShopItem;
	}
	std::vector<SCMessage> Did(int method, int kind, int count)
	{
		CSMessage question{.iCmd = CMD_IMESSAGELAYER};
		question.csImessageLayer =
			CMD_IMESSAGELAYER_CS{.iIMessageLayerMethodID = method, .iParamType = kind, .iParamValue = count};
		return AskAll(question);
	}

	TimeZoneOf zone{"UTC0"};
	GameData data;
	Store store{":memory:"};
	std::int64_t now = 20'000 * Day;
	std::string account;
};

TEST_F(Answers, DiamondsAreSpentOnlyAsFarAsThereAreAny)
{
	EXPECT_EQ(Exchange(15), 0);
	EXPECT_EQ(Exchange(6), 1);
	EXPECT_EQ(Exchange(-10), 0);
	EXPECT_EQ(Exchange(INT32_MIN), 1);
	EXPECT_EQ(Diamonds(), 15);

	data.elements.mSzDataList = {QVGame::ElementItem{.mBlockID = 900, .mClickEffect = "1#2#0"}};
	CSMessage use{.iCmd = CMD_USEBLOCKID};
	for (int count : {4, INT32_MAX}) {
		use.csUseblockid = CMD_USEBLOCKID_CS{.iBlockID = 900, .iBlockIDValue = count};
		EXPECT_EQ(Ask(use).scUseblockid->strAward, "1#2#" + std::to_string(count));
	}
	EXPECT_EQ(Diamonds(), 1'000'000'000);
}

// An older server may have stored such a name.
TEST_F(Answers, ANameThatFillsAFrameEndsNoRanking)
{
	CSMessage rename{.iCmd = CM_SET_ACCOUNT_PROFILE};
	rename.csSetProfile.Make().profile = AccountProfile{.strName = std::string(30'000, 'a')};
	const std::string shown = Ask(rename).scSetProfile->profile->strName;
	EXPECT_LT(shown.size(), 100u);
	store.Write(account, AccountProfile::Info().name, Encode(*rename.csSetProfile->profile));
	EXPECT_EQ(Ask(CM_QUERY_ACCOUNT_PROFILE).scQueryProfile->profile->strName, shown);
	CSMessage ranking{.iCmd = CMD_RANK};
	ranking.csRankCommand.Make();
	EXPECT_EQ(Ask(ranking).scRankCommand->szRankList.back()->strName, shown);
	CSMessage chat{.iCmd = CMD_CHAT};
	chat.csChat = CMD_CHAT_CS{.strContent = std::string(30'000, 'b')};
	EXPECT_LT(Encode(Ask(chat)).size(), 4000u);
}

// At home there is no service that checks a sign-in. Others may know a player's id, so only his secret token counts.
TEST_F(Answers, ANameAloneOpensNoLinkedGarden)
{
	data.settings.checkSignIn = nullptr;
	const std::string first = account, id = HomeUserId("secret");
	const GameAccount named = Account(first, id), proven = Account(first, id);
	proven.customAccount->userToken = "secret";
	CSMessage bind{.iCmd = CMD_DO_BINDACCOUNT}, query{.iCmd = CMD_QUERY_BINDACCOUNT}, enter{.iCmd = CMD_RS_AUTH};
	for (const auto &[who, isLetIn] : {std::pair(named, false), {proven, true}, {named, false}}) {
		SCOPED_TRACE(isLetIn);
		LogIn(first);
		bind.reqBindAccount.Make().account = who;
		EXPECT_EQ(Ask(bind).scBindAccount->iResult == 0, isLetIn);
		LogIn("");
		EXPECT_NE(account, first);
		query.queryBindAccount.Make().account = who;
		EXPECT_EQ(Ask(query).scQueryBindAccount->bAccountHaveData, isLetIn);
		enter.reqAuth.Make().accountInfo = who;
		enter.reqAuth->accountInfo->strUUID = "";
		EXPECT_EQ(Ask(enter).scAuth->strUUID, isLetIn ? first : "");
	}
}

TEST_F(Answers, TheShopCountsPurchasesForADay)
{
	auto first = Buy(1);
	EXPECT_EQ(first->updateAssets->szItemList.at(0)->iCount, 3);
	EXPECT_EQ(Buy(1)->iResult, 0);
	EXPECT_EQ(Buy(1)->iResult, 1);
	EXPECT_EQ(Buy(99)->iResult, 1);
	EXPECT_THAT(Buy(2)->updateAssets->szItemList, SizeIs(1)); // elements go to the board, not to the bag
	now += Day;
	EXPECT_EQ(Buy(1)->updateAssets->szItemList.at(0)->iCount, 9);

	constexpr int Chest = 3, PresentOfCard = 4, Spin = 5;
	CSMessage card{.iCmd = CMD_BUY_PRODUCT}, renew{.iCmd = CMD_REMOVE_SHOPEDITEMLIST};
	card.csBuyProduct = CMD_BUY_PRODUCT_CS{.strProductID = "pack8", .receiptdata = "paid", .orderSn = "a"};
	Ask(card);
	renew.csRemoveShopeditemlist.Make().lstShopID = {1, Chest, PresentOfCard, Spin};
	for (int goods : {Chest, PresentOfCard, Spin})
		EXPECT_EQ(Buy(goods)->iResult, 0);
	Ask(renew);
	Buy(1);
	EXPECT_EQ(Buy(1)->iResult, 0) << "new goods";
	EXPECT_EQ(Buy(Chest)->iResult, 0) << "free ones, too";
	EXPECT_EQ(Buy(PresentOfCard)->iResult, 1);
	EXPECT_EQ(Buy(Spin)->iResult, 1);

	CSMessage use{.iCmd = CMD_ITEMBAG};
	use.csItemBag.Make().lstItemExt = {ItemInfo{.iItemID = 2001, .iCount = 15}};
	EXPECT_THAT(Ask(use).scItemBag->updateAssets->szItemList, IsEmpty());
	EXPECT_EQ(Ask(use).scItemBag->iResult, 1);
}

TEST_F(Answers, APurchaseCountsOnceHoweverOftenItIsAskedFor)
{
	CSMessage bought{.iCmd = CMD_BUY_PRODUCT};
	bought.csBuyProduct = CMD_BUY_PRODUCT_CS{.strProductID = "com.other.pack1", .receiptdata = "paid", .orderSn = "a"};
	for (int i = 0; i < 3; i++) {
		auto answers = AskAll(bought);
		EXPECT_EQ(answers.at(0).scBuyProduct->iResult, 0);
		EXPECT_EQ(answers.at(1).scPushAsset->updateAssets->iDiamond, 120);
	}
	bought.csBuyProduct->strProductID = "pack8"; // the month card
	bought.csBuyProduct->orderSn = "b";
	const auto assets = AskAll(bought).at(1).scPushAsset->updateAssets;
	EXPECT_TRUE(assets->bTokenChestEnable);
	EXPECT_EQ(assets->iDiamond, 420);
	bought.csBuyProduct->orderSn = "from another device, which did not know of it yet";
	EXPECT_EQ(AskAll(bought).at(1).scPushAsset->updateAssets->iTokenChestLeftTime, 60 * 86'400);
	bought.csBuyProduct->strProductID = "pack7";
	bought.csBuyProduct->orderSn = "c";
	AskAll(bought);
	now += Day;
	EXPECT_EQ(Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->szItemList.at(0)->iLeftTime, 2 * 86'400);
	now += 2 * Day;
	EXPECT_THAT(Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->szItemList, IsEmpty());
	bought.csBuyProduct->strProductID = "pack99";
	EXPECT_EQ(Ask(bought).scBuyProduct->iResult, 1);
}

// From 2038 on, seconds since 1970 also fill the sign bit of their field.
TEST_F(Answers, PurchasesCountAndLastAfterTheYear2038)
{
	constexpr int OnceADay = 3;
	now = 25'000 * Day;
	CSMessage card{.iCmd = CMD_BUY_PRODUCT};
	card.csBuyProduct = CMD_BUY_PRODUCT_CS{.strProductID = "pack8", .receiptdata = "paid", .orderSn = "a"};
	Ask(card);
	EXPECT_EQ(Buy(OnceADay)->iResult, 0);
	EXPECT_EQ(Buy(OnceADay)->iResult, 1);
	now += Day;
	EXPECT_EQ(Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->iTokenChestLeftTime, 29 * 86'400);
}

TEST_F(Answers, DaysOnWhichSomebodyPlaysBuyDiamonds)
{
	CSMessage here{.iCmd = CMD_QUERY_SEVEN_DAYAWARD};
	here.csQuerySevenDayAward.Make();
	const auto daysLeft = [&] {
		return Ask(here).scQuerySevenDayAward->iHaveLoginDays -
			   Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->iCostMoneyCount;
	};
	EXPECT_EQ(daysLeft(), 1);
	now += Day;
	AskAll({.iCmd = CMD_KEEP_ALIVE}); // the game was open at midnight
	EXPECT_EQ(daysLeft(), 2);
	for (int days : {3500, -3500, 3500, -3500}) {
		now += days * Day;
		LogIn(account);
	}
	EXPECT_EQ(daysLeft(), 2) << "a clock that was wrong for a while gives none and takes none";

	data.store.mSzDataList[0]->mPrice = 1.99f;
	CSMessage bought{.iCmd = CMD_BUY_PRODUCT};
	bought.csBuyProduct = CMD_BUY_PRODUCT_CS{.strProductID = "pack1", .receiptdata = "home till", .orderSn = "a"};
	Ask(bought);
	EXPECT_EQ(daysLeft(), 0);
	Ask(bought);
	EXPECT_EQ(daysLeft(), 0) << "an order takes its days once";
	bought.csBuyProduct->orderSn = "from another device, where there were two, too";
	Ask(bought);
	EXPECT_EQ(daysLeft(), -2);
	now += Day;
	LogIn(account);
	EXPECT_EQ(daysLeft(), -1);

	const CSMessage none;
	std::string older = "a garden from before they bought any";
	Request past{none, older, data, now, store};
	past.Save(AccountProfile());
	past.Save(AccountSegment{.iLastLoginTime = std::int32_t((now - 3 * Day) / 1000)});
	past.Save(CMD_QUERY_SEVEN_DAYAWARD_SC{.iHaveLoginDays = 40});
	LogIn(older);
	EXPECT_EQ(daysLeft(), 41);
}

TEST_F(Answers, AMainTaskFromItsOpeningToTheNextOne)
{
	CSMessage open{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_CREATE};
	open.csPlayerinfoAchievementCreate.Make().stCreate = {stAchieveCreate{.iArchieveID = 101}};
	EXPECT_THAT(Ask(open).scPlayerinfoAchievementCreate->stCreate, SizeIs(1));
	EXPECT_THAT(Ask(open).scPlayerinfoAchievementCreate->stCreate, IsEmpty());
	EXPECT_EQ(Ask(open).scPlayerinfoAchievementCreate->iResult, 0) << "what is there is not refused";
	open.csPlayerinfoAchievementCreate->stCreate = {stAchieveCreate{.iArchieveID = 4711}};
	EXPECT_EQ(Ask(open).scPlayerinfoAchievementCreate->iResult, 1) << "its elements would come at each start";

	EXPECT_THAT(Did(enIMessageLayerMethodID_playerArchiveAdd, 2013, 1), IsEmpty());
	auto moved = Did(enIMessageLayerMethodID_playerArchiveAdd, 2012, 1);
	EXPECT_THAT(moved, SizeIs(1));
	EXPECT_EQ(moved[0].scPlayerInfoAchievement->szAchievementList.at(0)->iCurProgress, 1);

	CSMessage take{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE};
	take.csPlayerInfoAchievementReceive.Make().iAchievementID = 101;
	EXPECT_EQ(Ask(take).scPlayerInfoAchievementReceive->iResult, 1);
	auto finished = Did(enIMessageLayerMethodID_playerArchiveAdd, 2012, 5);
	EXPECT_EQ(finished.at(0).scPlayerInfoAchievement->szAchievementList.at(0)->iCurProgress, 3);
	EXPECT_EQ(finished.at(1).scPlayerinfoAchievementFinish->stFinish.at(0)->iArchieveID, 101);

	auto taken = AskAll(take);
	EXPECT_EQ(taken.at(0).scPlayerInfoAchievementReceive->iResult, 0);
	EXPECT_EQ(taken.at(1).scPushAsset->updateAssets->iDiamond, 25);
	EXPECT_EQ(taken.at(2).scPlayerinfoAchievementCreate->stCreate.at(0)->iArchieveID, 102);
	EXPECT_EQ(Ask(take).scPlayerInfoAchievementReceive->iResult, 1);
}

// The task about a level, an area or an element may come after the player has reached it.
TEST_F(Answers, WhatHasBeenReachedAlreadyCountsForATask)
{
	data.maps[1000].openAreas = {101};
	data.levels.mSzDataList = {QVGame::ExpItem{.mID = 1, .mPlayerExp = 10, .mTaskId = "1"},
		QVGame::ExpItem{.mID = 2, .mPlayerExp = 10, .mTaskId = "2#3"}, QVGame::ExpItem{.mID = 3, .mPlayerExp = 10}};
	data.mainTasks.mSzDataList.clear();
	for (int kind : {en_ArchiveType_PlayerLV + 0, 102, 603, 604})
		data.mainTasks.mSzDataList.push_back(
			QVGame::AchievementItem{.mAchievementID = int(data.mainTasks.mSzDataList.size()) + 1,
				.mMaxProgress = kind == en_ArchiveType_PlayerLV ? 3 : 1,
				.mProgressConditions = kind});
	auto progress = [this] {
		CSMessage question{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT};
		question.csPlayerInfoAchievement.Make();
		const auto tasks = AskAll(question).back().scPlayerInfoAchievement;
		std::vector<int> progress;
		for (const auto &task : tasks->szAchievementList)
			progress.push_back(task->iCurProgress);
		return progress;
	};
	auto save = [this](int type, const stExternInfo &list) {
		CSMessage question{.iCmd = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO};
		question.csSsavePlayerdiymapExterninfo = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO_CS{
			.eSaveType = type, .byExternBuf = Gzip(Encode(list)), .iGameRule = 1000};
		return AskAll(question);
	};
	auto open = [this](const std::vector<int> &tasks) {
		CSMessage question{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_CREATE};
		for (int task : tasks)
			question.csPlayerinfoAchievementCreate.Make().stCreate.emplace_back(stAchieveCreate{.iArchieveID = task});
		return Ask(question).scPlayerinfoAchievementCreate->stCreate.size();
	};
	EXPECT_THAT(progress(), IsEmpty()) << "the client asks for them";
	EXPECT_EQ(open({1}), 1u);
	EXPECT_EQ(open({1}), 0u) << "it is there already";
	EXPECT_THAT(progress(), ElementsAre(1));

	save(enSaveMapExternInfoType_UnlockFlag, {.lstUnlockFlag = {101, 102}});
	save(enSaveMapExternInfoType_ElementFlag, {.lstElementFlag = std::vector<std::uint32_t>(19, 1u << 603 % 32)});
	CSMessage counters{.iCmd = CMD_CHANGE_COREPROP};
	counters.csChangeCoreprop.Make().strProp = "1#12#15";
	auto moved = AskAll(counters);
	EXPECT_EQ(moved.at(1).scPlayerInfoAchievement->szAchievementList.at(0)->iCurProgress, 2);
	open({2, 3});
	EXPECT_THAT(progress(), ElementsAre(1, 1, 2)) << "the newest ones stand first";

	open({4});
	moved =
		save(enSaveMapExternInfoType_ElementFlag, {.lstElementFlag = std::vector<std::uint32_t>(19, 3u << 603 % 32)});
	ASSERT_EQ(moved.size(), 3u) << "what was bought or lay in a chest counts at once";
	EXPECT_EQ(moved[2].scPlayerinfoAchievementFinish->stFinish.at(0)->iArchieveID, 4);
}

TEST_F(Answers, PoolsThatWereCleanedBeforeTheirTaskCameAreNotMissing)
{
	constexpr int Pool = 1901, PoolAtWork = 1902, Lily = 1931;
	for (int element : {Pool, PoolAtWork, Lily})
		data.elements.mSzDataList.push_back(QVGame::ElementItem{.mBlockID = element, .mTypeId = element});
	data.mainTasks.mSzDataList = {
		QVGame::AchievementItem{.mAchievementID = 113, .mMaxProgress = 3, .mProgressConditions = 11931}};
	CSMessage open{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_CREATE}, list{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT};
	open.csPlayerinfoAchievementCreate.Make().stCreate.emplace_back(stAchieveCreate{.iArchieveID = 113});
	list.csPlayerInfoAchievement.Make();
	for (const auto &[board, progress] :
		{std::pair{"1901,1901\n1901,1901", 0}, {"1901,1902\n0,1931", 1}, {"0,1931", 3}}) {
		data.maps[1000].elements = board;
		Ask(open);
		EXPECT_EQ(AskAll(list).back().scPlayerInfoAchievement->szAchievementList.at(0)->iCurProgress, progress)
			<< board;
	}
}

TEST_F(Answers, WhoeverHasLostTheOnlyOysterGetsAnotherOneForATaskAboutPearls)
{
	constexpr int Oyster = 1213, OpenOyster = 1214, Pearls = 1222;
	data.elements.mSzDataList = {
		QVGame::ElementItem{.mBlockID = Oyster, .mTypeId = Oyster, .mElementAfterClick = OpenOyster},
		QVGame::ElementItem{.mBlockID = OpenOyster, .mTypeId = OpenOyster, .mElementAfterClick = Oyster}};
	data.mainTasks.mSzDataList = {
		QVGame::AchievementItem{.mAchievementID = 422, .mMaxProgress = 2, .mProgressConditions = Pearls}};
	CSMessage query{.iCmd = CMD_QUERY_PLAYER_DIY_MAP}, open{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_CREATE};
	query.csQueryPlayerDIYMap.Make().iGameRule = 1000;
	open.csPlayerinfoAchievementCreate.Make().stCreate.emplace_back(stAchieveCreate{.iArchieveID = 422});
	const auto inBubbles = [&] {
		std::vector<int> elements;
		for (const auto &bubble :
			Decode<stExternInfo>(Ask(query).scQueryPlayerDIYMap->byCompressedExternInfo).lstBubble)
			std::ranges::copy(bubble->iBlockIDs, std::back_inserter(elements));
		return elements;
	};
	data.maps[1000].elements = "0,601";
	EXPECT_THAT(inBubbles(), IsEmpty()) << "nobody needs one yet";
	Ask(open);
	data.maps[1000].elements = "0,1214";
	EXPECT_THAT(inBubbles(), IsEmpty()) << "it is there";
	data.maps[1000].elements = "0,601";
	for (int visit = 1; visit <= 3; visit++)
		EXPECT_THAT(inBubbles(), IsEmpty()) << "the game may be about to put it down";
	now -= Day; // the clock was wrong
	for (int visit = 1; visit <= 2; visit++)
		EXPECT_THAT(inBubbles(), ElementsAre(Oyster));
}

TEST_F(Answers, ABoardThatWouldNotFitIntoItsAnswerIsNotKept)
{
	data.maps[1000];
	auto save = [this](int bubbles) {
		stExternInfo list;
		for (int i = 0; i < bubbles; i++)
			list.lstBubble.emplace_back(
				stBubble{.iUID = 1'000'000'000 + i, .fPosX = 1, .fPosZ = 2, .iBlockIDs = {601}});
		CSMessage question{.iCmd = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO};
		question.csSsavePlayerdiymapExterninfo = CMD_SAVE_PLAYER_DIY_MAP_EXTERNINFO_CS{
			.eSaveType = enSaveMapExternInfoType_Bubble, .byExternBuf = Gzip(Encode(list)), .iGameRule = 1000};
		return Ask(question).scSavePlayerdiymapExterninfo->iResult;
	};
	EXPECT_EQ(save(5), 0);
	EXPECT_EQ(save(2000), 1);
	CSMessage question{.iCmd = CMD_QUERY_PLAYER_DIY_MAP};
	question.csQueryPlayerDIYMap.Make().iGameRule = 1000;
	EXPECT_EQ(Decode<stExternInfo>(Ask(question).scQueryPlayerDIYMap->byCompressedExternInfo).lstBubble.size(), 5u);
}

TEST_F(Answers, NewPlayersCanBeginLaterAndElsewhere)
{
	data.levels.mSzDataList = {QVGame::ExpItem{.mID = 1, .mPlayerExp = 10, .mTaskId = "1"},
		QVGame::ExpItem{.mID = 2, .mPlayerExp = 20}, QVGame::ExpItem{.mID = 3, .mPlayerExp = 30, .mTaskId = "3"}};
	data.mainTasks.mSzDataList = {QVGame::AchievementItem{.mAchievementID = 1,
									  .mMaxProgress = 1,
									  .mReward = "1#12#30",
									  .mProgressConditions = 102,
									  .mNextTaskId = "3#2"},
		QVGame::AchievementItem{
			.mAchievementID = 2, .mMaxProgress = 1, .mReward = "1#12#1", .mProgressConditions = 103},
		QVGame::AchievementItem{.mAchievementID = 3, .mMaxProgress = 1, .mProgressConditions = 104}};
	data.maps[1000] = {.land = "0", .elements = "601", .openAreas = {101}};
	data.gardens["orchard"] = {.land = "0,0,0,0,0,0",
		.elements = "602,201,201,201,2999,2999",
		.areas = "101,101,101,101,102,104",
		.openAreas = {101}};
	CSMessage query{.iCmd = CMD_QUERY_PLAYER_DIY_MAP};
	query.csQueryPlayerDIYMap.Make().iGameRule = 1000;
	auto board = [&] { return Ask(query).scQueryPlayerDIYMap; };

	data.settings = {.level = 3, .garden = "orchard"};
	LogIn("");
	EXPECT_EQ(Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->iArenaMoney, 30);
	EXPECT_THAT(Decode<stExternInfo>(board()->byCompressedExternInfo).lstUnlockFlag, ElementsAre(101, 102));
	CSMessage list{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT};
	list.csPlayerInfoAchievement.Make();
	const auto tasks = Ask(list).scPlayerInfoAchievement->szAchievementList;
	EXPECT_THAT(tasks, SizeIs(3));
	EXPECT_TRUE(tasks.at(0)->bGetReward);
	EXPECT_FALSE(tasks.at(1)->bGetReward) << "it is one of the level on which he begins";
	EXPECT_FALSE(tasks.at(2)->bGetReward);

	EXPECT_EQ(Gunzip(board()->lstPlayerMap.at(1)->strMap), "602,216,0,0,0,2999")
		<< "the first shop is built, and the bees of open land are at home";

	data.settings = {};
	EXPECT_EQ(Gunzip(board()->strMapElement), "602,201,201,201,2999,2999")
		<< "a garden stays, however the server is started";
	const std::string later = account;
	LogIn("");
	EXPECT_EQ(Gunzip(board()->strMapElement), "601");

	auto orchard = data.gardens.extract("orchard");
	LogIn(later);
	EXPECT_NE(account, later) << "nobody can play there without its map";
	data.gardens.insert(std::move(orchard));
	LogIn(later);
	EXPECT_EQ(account, later);
}

// A player who begins at a higher level finds the elements that the tasks before it would have brought him.
TEST_F(Answers, WhoBeginsLaterHasWhatTheTasksBring)
{
	constexpr int Site = 1140, Ship = 111600000, Egg = 1207, Butterfly = 1242, Sheep = 1325, Shorn = 1326;
	data.elements.mSzDataList = {QVGame::ElementItem{.mBlockID = Ship, .mBlockCost = 1},
		QVGame::ElementItem{.mBlockID = Egg, .mBlockCost = 1, .mElementAfterClick = -1},
		QVGame::ElementItem{.mBlockID = Sheep, .mElementAfterClick = Shorn},
		QVGame::ElementItem{.mBlockID = Shorn, .mElementAfterClick = Sheep}};
	data.levels.mSzDataList = {QVGame::ExpItem{.mID = 1, .mPlayerExp = 10, .mTaskId = "1#2"},
		QVGame::ExpItem{.mID = 2, .mPlayerExp = 20}, QVGame::ExpItem{.mID = 3, .mPlayerExp = 30}};
	const std::string shown = "7#" + std::to_string(Egg) + "#1#7#" + std::to_string(Ship) + "#1";
	const std::string sheep = "3,3," + std::to_string(Sheep);
	data.mainTasks.mSzDataList = {QVGame::AchievementItem{.mAchievementID = 1,
									  .mMaxProgress = 1,
									  .mReward = "1#12#30",
									  .mAchievementIcon = shown,
									  .mProgressConditions = Site,
									  .mOnStartCreateBlock = "3,3," + std::to_string(Site) + "|" + sheep + "|" + sheep},
		QVGame::AchievementItem{.mAchievementID = 2,
			.mMaxProgress = 1,
			.mReward = "1#12#1",
			.mProgressConditions = 1241,
			.mOnStartCreateBlock = "3,3," + std::to_string(Butterfly)}};
	const std::string row = "0,0,0,0,0", open = "101,101,101,101,101";
	const auto five = [](const std::string &line) {
		return line + "\n" + line + "\n" + line + "\n" + line + "\n" + line;
	};
	data.maps[1000] = {.land = five(row), .elements = five(row), .areas = five(open), .openAreas = {101}};
	data.settings.level = 3;
	LogIn("");
	CSMessage query{.iCmd = CMD_QUERY_PLAYER_DIY_MAP};
	query.csQueryPlayerDIYMap.Make().iGameRule = 1000;
	EXPECT_EQ(Gunzip(Ask(query).scQueryPlayerDIYMap->lstPlayerMap.at(1)->strMap),
		row + "\n0," + std::to_string(Ship) + ",0," + std::to_string(Sheep) + ",0\n" + row + "\n0," +
			std::to_string(Sheep) + ",0," + std::to_string(Butterfly) + ",0\n" + row);
}

TEST_F(Answers, WhoHadPassedTheLastLevelGetsWhatNewOnesBringByMail)
{
	auto presents = [this] {
		std::vector<int> presents;
		const auto box = Ask(CMD_MAIL_LIST).scMailList;
		for (const auto &mail : box->mailList)
			for (const auto &present : mail->szAttachment)
				if (mail->strMailUUID != "welcome")
					presents.push_back(present->iVal);
		return presents;
	};
	auto level = [](int id) {
		return QVGame::ExpItem{.mID = id, .mPlayerExp = 10, .mUpgradeReward = "2#1008#" + std::to_string(id)};
	};
	data.levels.mSzDataList = {level(1), level(2)};
	LogIn("");
	CSMessage count{.iCmd = CMD_CHANGE_COREPROP};
	count.csChangeCoreprop.Make().strProp = "1#12#35";
	Ask(count);
	for (int id : {3, 4, 5})
		data.levels.mSzDataList.emplace_back(level(id));
	for (int visit = 1; visit <= 2; visit++) {
		LogIn(account);
		EXPECT_THAT(presents(), ElementsAre(3 + 4)) << visit;
	}
}

// The client's ledger may send its bits late, as they were when a present was taken, and more has opened since.
TEST_F(Answers, WhatIsOpenStaysOpenWhateverIsToldLate)
{
	constexpr int Order = 1 << 2, Energy = 1 << 11, Today = 2 << 8, Taken = 1 << 6, YesterdaysPresent = 1 << 8 | Taken;
	const auto tell = [this](int open) {
		return Ask({.iCmd = CMD_UPDATE_GUIDESTEP, .csUpdateGuideStep = CMD_UPDATE_GUIDESTEP_CS{.iGuideStep = open}})
			.scUpdateGuideStep->iGuideStep;
	};
	EXPECT_EQ(tell(Order | YesterdaysPresent), Order | YesterdaysPresent);
	EXPECT_EQ(tell(Energy | Today), Order | Energy | Today);
	EXPECT_EQ(tell(Today | Taken), Order | Energy | Today | Taken);
	EXPECT_EQ(tell(Energy | Today), Order | Energy | Today | Taken) << "by a game that has not read of it";
	EXPECT_EQ(Ask(CMD_QUERY_SEGMENT).scSegment->segmentInfo->iGuideStep, Order | Energy | Today | Taken);
}

TEST_F(Answers, DailyTasksComeAnewEachDay)
{
	const auto idOf = [this](
						  int place) { return Ask(CMD_DAY_TASK_REQ).scDayTaskReq->stTaskDataList.at(place)->iTaskID; };
	auto tasks = Ask(CMD_DAY_TASK_REQ).scDayTaskReq;
	EXPECT_THAT(tasks->stTaskDataList, SizeIs(7));
	CSMessage trade{.iCmd = CMD_DAY_TASK_BUY};
	for (int price : {0, 7}) {
		trade.csDayTaskBuy.Make().iTaskID = idOf(1);
		int before = Diamonds();
		EXPECT_EQ(Ask(trade).scDayTaskBuy->iResult, 0);
		EXPECT_EQ(Diamonds(), before - price);
	}

	EXPECT_THAT(Did(enIMessageLayerMethodID_playerDayTaskAdd, 122, 1), IsEmpty());
	EXPECT_TRUE(Did(enIMessageLayerMethodID_playerDayTaskAdd, 122, 1).at(0).scDayTaskReqRed->bRed);
	const int before = Diamonds();
	CSMessage take{.iCmd = CMD_DAY_TASK_GET_REWARD};
	take.csDayTaskGetReward.Make().iTaskID = idOf(0);
	EXPECT_EQ(Ask(take).scDayTaskGetReward->iGetRewardStatus, en_GetRewardStatus_AlreadyGetReward);
	Did(enIMessageLayerMethodID_playerDayTaskAdd, 122, 1); // going on with a paid task earns nothing more
	EXPECT_EQ(Ask(take).scDayTaskGetReward->iResult, 1);
	EXPECT_EQ(Diamonds(), before + 1);
	for (int done : {0, 1}) {
		trade.csDayTaskBuy->iTaskID = idOf(done);
		EXPECT_EQ(Ask(trade).scDayTaskBuy->iResult, 1) << "it would be paid again";
	}

	now += Day;
	tasks = Ask(CMD_DAY_TASK_REQ).scDayTaskReq;
	for (const auto &task : tasks->stTaskDataList)
		EXPECT_EQ(task->iGetRewardStatus, en_GetRewardStatus_NotGetReward);

	Did(enIMessageLayerMethodID_playerDayTaskAdd, 122, 2);
	take.csDayTaskGetReward->iTaskID = idOf(0);
	data.dayTasks = {};
	EXPECT_EQ(Ask(take).scDayTaskGetReward->iResult, 1) << "an update has taken the task out of the game";
}

// The day that the test begins with is the first of a festival, and of the player.
TEST_F(Answers, AFestivalWaitsForTheSecondDayAndFindsWhoeverIsPlayingRested)
{
	CSMessage counters{.iCmd = CMD_CHANGE_COREPROP};
	counters.csChangeCoreprop.Make().strProp = "1#24#140#1#25#0";
	const auto newsOfFestival = [this] {
		RecordRef<CMD_PUSH_SERVER_DATA_SC> begun;
		for (const SCMessage &told : AskAll({.iCmd = CMD_KEEP_ALIVE}))
			if (told.scPushServerData)
				begun = told.scPushServerData;
		return begun;
	};
	EXPECT_THAT(Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->playerAction->lstActivity, IsEmpty());
	now += Day;
	EXPECT_TRUE(newsOfFestival());
	EXPECT_THAT(Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->playerAction->lstActivity, SizeIs(1));
	Ask(counters);
	now += Day;
	EXPECT_FALSE(newsOfFestival()) << "the same one goes on";
	now += 5 * Day;
	const auto told = newsOfFestival();
	ASSERT_TRUE(told);
	EXPECT_EQ(told->iActivityInstanceExp, 0);
	EXPECT_EQ(told->iActivityInstanceEnergy, 80);
	EXPECT_EQ(told->iUnionMoney, -1) << "nothing else has begun";
	EXPECT_EQ(Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->iActivityInstanceEnergy, 80);
	EXPECT_FALSE(newsOfFestival());

	now += 7 * Day;
	LogIn(account);
	const auto back = AskAll({.iCmd = CMD_QUERY_ASSETS});
	ASSERT_THAT(back, SizeIs(2)) << "a game that comes back still has its own counters";
	EXPECT_EQ(back[1].scPushServerData->iActivityInstanceExp, 0);

	Ask(counters);
	for (int days : {-7, 7, -3500, 3500}) {
		now += days * Day;
		EXPECT_FALSE(newsOfFestival()) << "a clock that was wrong for a while takes nothing";
	}
	EXPECT_EQ(Ask(CMD_QUERY_ASSETS).scQueryAssets->assets->iActivityInstanceExp, 140);
}

TEST_F(Answers, ComingBackIsRewarded)
{
	CSMessage days{.iCmd = CMD_QUERY_SEVEN_DAYAWARD};
	days.csQuerySevenDayAward.Make();
	LogIn(account);
	EXPECT_EQ(Ask(days).scQuerySevenDayAward->iHaveLoginDays, 1);
	EXPECT_TRUE(Ask(CMD_SEVEN_DAYAWARD_GETAWARD).scSevenDayAwardGet);
	EXPECT_EQ(Ask(CMD_SEVEN_DAYAWARD_GETAWARD).iCmd, CMD_ERROR_MSG);
	now += Day;
	LogIn(account);
	EXPECT_EQ(Ask(days).scQuerySevenDayAward->iHaveLoginDays, 2);
	EXPECT_THAT(Ask(days).scQuerySevenDayAward->szHaveGetAwardList, ElementsAre(1));
	Ask(CMD_QUERY_ASSETS);

	constexpr int OnceADay = 3;
	EXPECT_EQ(Buy(OnceADay)->iResult, 0);
	now += Day;
	const auto morning = AskAll({.iCmd = CMD_KEEP_ALIVE});
	ASSERT_THAT(morning, SizeIs(2)) << "he plays over midnight";
	EXPECT_EQ(morning[0].scQuerySevenDayAward->iHaveLoginDays, 3);
	EXPECT_THAT(morning[1].scPushAsset->updateAssets->szShopedItemList, IsEmpty());
	EXPECT_THAT(AskAll({.iCmd = CMD_KEEP_ALIVE}), IsEmpty());
	EXPECT_EQ(Ask(CMD_QUERY_SIGNIN).scQuerySignIn->iFrom, 1) << "the calendar is open";

	for (int absence : {31, 365}) { // the second time it is the same month again
		EXPECT_TRUE(Ask(CMD_QUERY_SIGNIN).scQuerySignIn->bCanGetAward);
		Ask(CMD_SIGNIN_GETAWARD);
		EXPECT_FALSE(Ask(CMD_QUERY_SIGNIN).scQuerySignIn->bCanGetAward);
		EXPECT_EQ(Ask(CMD_QUERY_SIGNIN).scQuerySignIn->iAccSignIn, 1);
		now += absence * Day;
		EXPECT_EQ(Ask(CMD_QUERY_SIGNIN).scQuerySignIn->iAccSignIn, 0) << absence;
	}
}

// The client gives the presents of the days that it knows. It may hear of a new day while its claim is on the way.
TEST_F(Answers, ADayThatBeginsRightBeforeAClaimKeepsItsPresent)
{
	data.loginDays.mSzDataList.push_back(QVGame::SevenDayAwardItem{.mDayID = 2});
	CSMessage days{.iCmd = CMD_QUERY_SEVEN_DAYAWARD};
	days.csQuerySevenDayAward.Make();
	LogIn(account);
	EXPECT_EQ(Ask(days).scQuerySevenDayAward->iHaveLoginDays, 1);
	now += Day;
	AskAll({.iCmd = CMD_KEEP_ALIVE});
	for (const std::vector<int> &taken : {std::vector{1}, {1, 2}}) {
		Ask(CMD_SEVEN_DAYAWARD_GETAWARD);
		EXPECT_EQ(Ask(days).scQuerySevenDayAward->szHaveGetAwardList, taken);
	}
}

TEST_F(Answers, ATravellerKeepsHisDaysAndFindsThePresentOfEachOnce)
{
	constexpr std::int64_t Hour = Day / 24;
	constexpr const char *Kiritimati = "<+14>-14", *PagoPago = "<-11>11";
	const struct {
		const char *zone;
		int hours; // since the last stop
		int days;  // on which he has played
		bool isDue;
	} stops[] = {{Kiritimati, 0, 1, true}, {Kiritimati, 24, 2, true}, {Kiritimati, 24, 3, true},
		{PagoPago, 1, 3, false}, {PagoPago, 24, 3, false}, {PagoPago, 24, 4, true}, {Kiritimati, 24, 5, true}};
	CSMessage days{.iCmd = CMD_QUERY_SEVEN_DAYAWARD};
	days.csQuerySevenDayAward.Make();
	for (const auto &stop : stops) {
		SCOPED_TRACE(&stop - stops);
		zone.GoTo(stop.zone);
		now += stop.hours * Hour;
		LogIn(account);
		EXPECT_EQ(Ask(days).scQuerySevenDayAward->iHaveLoginDays, stop.days);
		EXPECT_EQ(Ask(CMD_QUERY_SIGNIN).scQuerySignIn->bCanGetAward, stop.isDue);
		Ask(CMD_SIGNIN_GETAWARD);
		EXPECT_TRUE(TryReadInt(store.Read(account, "last sign-in").value_or(""))) << "older servers read one day";
	}
}

// The answer to a claim was lost, and another device has played since.
TEST_F(Answers, ARewardComesAgainOnlyToTheDeviceThatHasTakenIt)
{
	auto visit = [this](int number) {
		LogIn(account);
		CSMessage counters{.iCmd = CMD_CHANGE_COREPROP};
		counters.csChangeCoreprop.Make().strProp = "1#23#" + std::to_string(number);
		Ask(counters);
	};
	auto isGiven = [](const SCMessage &answer) {
		switch (answer.iCmd) {
		case CMD_MAIL_GET_ATTACHMENT:
			return answer.scMailGetAttachment->iResult == 0 && answer.scMailGetAttachment->szAwardList.size() == 2;
		case CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE:
			return answer.scPlayerInfoAchievementReceive->iResult == 0;
		case CMD_DAY_TASK_GET_REWARD:
			return answer.scDayTaskGetReward->iResult == 0;
		case CMD_SIGNIN_GETAWARD:
			return !answer.scSignInGetAward->szAwadList.empty();
		}
		return answer.iCmd == CMD_SEVEN_DAYAWARD_GETAWARD;
	};
	for (int day = 1; day <= 2; day++)
		for (int month = 1; month <= 12; month++)
			data.signIns.mSzDataList.emplace_back(QVGame::SignInItem{.mMonth = month, .mDay = day, .mAward = "1#2#3"});
	CSMessage open{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_CREATE}, mail{.iCmd = CMD_MAIL_GET_ATTACHMENT},
		task{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE}, ofDay{.iCmd = CMD_DAY_TASK_GET_REWARD};
	open.csPlayerinfoAchievementCreate.Make().stCreate = {stAchieveCreate{.iArchieveID = 101}};
	Ask(open);
	Did(enIMessageLayerMethodID_playerArchiveAdd, 2012, 3);
	Did(enIMessageLayerMethodID_playerDayTaskAdd, 122, 2);
	mail.csMailGetAttachment.Make().strMailUUID = "welcome";
	task.csPlayerInfoAchievementReceive.Make().iAchievementID = 101;
	ofDay.csDayTaskGetReward.Make().iTaskID = Ask(CMD_DAY_TASK_REQ).scDayTaskReq->stTaskDataList.at(0)->iTaskID;

	constexpr int one = 770'000, other = 880'000;
	int number = 0;
	for (const CSMessage &take :
		{mail, task, ofDay, CSMessage{.iCmd = CMD_SIGNIN_GETAWARD}, CSMessage{.iCmd = CMD_SEVEN_DAYAWARD_GETAWARD}}) {
		SCOPED_TRACE(take.iCmd);
		visit(one + ++number);
		EXPECT_TRUE(isGiven(Ask(take)));
		const int diamonds = Diamonds();
		EXPECT_FALSE(isGiven(Ask(take))) << "nobody asks twice on one connection";
		visit(other + ++number);
		EXPECT_FALSE(isGiven(Ask(take)));
		visit(one + ++number);
		EXPECT_TRUE(isGiven(Ask(take)));
		EXPECT_FALSE(isGiven(Ask(take)));
		EXPECT_EQ(Diamonds(), diamonds) << "what the server gives has been there since the first time";
	}

	now += Day;
	visit(other + ++number);
	EXPECT_TRUE(isGiven(Ask(CMD_SIGNIN_GETAWARD)));
	visit(one + ++number);
	EXPECT_FALSE(isGiven(Ask(CMD_SIGNIN_GETAWARD))) << "today's present is the other's, and yesterday's has come";
}

TEST_F(Answers, WhatALaterVersionHasWrittenStays)
{
	CSMessage nothing;
	Request request{nothing, account, data, now, store};
	const std::string name = AccountProfile::Info().name, later = "\xFA\x3E\x03new\xF8\x3E\x07"; // field 1007, twice
	store.Write(account, name, store.Read(account, name).value() + later);
	for (int i = 0; i < 2; i++) {
		auto profile = request.Load<AccountProfile>();
		profile.strName = "Mia";
		request.Save(profile);
		EXPECT_THAT(store.Read(account, name).value(), testing::EndsWith(later));
	}
	EXPECT_EQ(request.Load<AccountProfile>().strName, "Mia");
}

TEST_F(Answers, MailsStayUntilTheirTimeIsOverOrTheirGiftIsTaken)
{
	CSMessage nothing;
	Request request{nothing, account, data, now, store};
	CMD_MAIL_LIST_SC box;
	for (const char *id : {"a", "b"})
		box.mailList.push_back(MailUnit{.strMailUUID = id, .iSendSec = now / 1000, .iRemaindSec = 100});
	box.mailList[0]->szAttachment = {AwardUnit{1, 1, 50}};
	request.Save(box);

	now += 30'000;
	EXPECT_EQ(Ask(CMD_MAIL_LIST).scMailList->mailList.at(1)->iRemaindSec, 70);
	CSMessage take{.iCmd = CMD_MAIL_GET_ATTACHMENT};
	take.csMailGetAttachment.Make().strMailUUID = "a";
	EXPECT_EQ(Ask(take).scMailGetAttachment->szAwardList.at(0)->iVal, 50);
	EXPECT_EQ(Ask(take).scMailGetAttachment->iResult, 1);
	EXPECT_TRUE(Ask(CMD_MAIL_RED_NOTICE).scMailNotice->bNeedNotice);
	CSMessage read{.iCmd = CMD_MAIL_READ};
	read.csReadMail.Make().strMailUUID = "b";
	AskAll(read);
	EXPECT_FALSE(Ask(CMD_MAIL_RED_NOTICE).scMailNotice->bNeedNotice);
	now += 70'000;
	EXPECT_THAT(Ask(CMD_MAIL_LIST).scMailList->mailList, IsEmpty());
}

TEST_F(Answers, AMailThatThePlayerHasNotSeenWaitsForHimAndSoDoesAPresent)
{
	constexpr int Week = 7 * 24 * 3600;
	CSMessage nothing;
	Request request{nothing, account, data, now, store};
	CMD_MAIL_LIST_SC box;
	box.mailList.push_back(MailUnit{.strMailUUID = "a", .iSendSec = now / 1000, .iRemaindSec = 100});
	box.mailList.push_back(MailUnit{.strMailUUID = "b", .bHaveRead = true, .iSendSec = now / 1000, .iRemaindSec = 100});
	box.mailList[1]->szAttachment = {AwardUnit{1, 1, 50}};
	request.Save(box);

	now += 13LL * Week * 1000;
	EXPECT_TRUE(Ask(CMD_MAIL_RED_NOTICE).scMailNotice->bNeedNotice);
	CSMessage read{.iCmd = CMD_MAIL_READ};
	read.csReadMail.Make().strMailUUID = "a";
	AskAll(read);
	now += 1000;
	EXPECT_EQ(Ask(CMD_MAIL_LIST).scMailList->mailList.at(0)->iRemaindSec, Week - 1);
	now += Week * 1000LL;
	const SCMessage kept = Ask(CMD_MAIL_LIST);
	ASSERT_THAT(kept.scMailList->mailList, SizeIs(1));
	EXPECT_EQ(kept.scMailList->mailList[0]->strMailUUID, "b");
}

// Players meet in rankings, profiles and the chat. None of these may reveal the secret id with which a player signs in.
TEST_F(Answers, PlayersKnowEachOtherByTheirPublicIds)
{
	const std::string other = account, publicId = other.substr(0, 8);
	LogIn("");
	CSMessage profile{.iCmd = CMD_QUERY_PLAYERINFO}, follow{.iCmd = CMD_FOLLOW}, ranking{.iCmd = CMD_RANK},
		chat{.iCmd = CMD_CHAT}, tasks{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT};
	follow.csFollow = CMD_FOLLOW_CS{.bIsFollow = true, .strUUID = publicId};
	EXPECT_EQ(Ask(follow).scFollowRes->iResult, 0);
	profile.csPlayerInfo.Make().strUUID = publicId;
	const auto shown = Ask(profile).scPlayerInfo;
	EXPECT_EQ(shown->actorBaseInfo->strUUID, publicId);
	EXPECT_EQ(shown->actorBaseInfo->iFollower, 1);
	EXPECT_TRUE(shown->bIsFollow);
	ranking.csRankCommand.Make();
	const auto ranks = Ask(ranking).scRankCommand;
	EXPECT_EQ(ranks->szRankList.size(), 6u) << "two players and four neighbours";
	EXPECT_EQ(ranks->szRankList.at(ranks->iSelfRank - 1)->strUUID, account);
	chat.csChat = CMD_CHAT_CS{.strRecvUUID = publicId, .strContent = "Hello"};
	EXPECT_EQ(Ask(chat).scChat->iErrorcode, CMD_CHAT_SC::enErrorReason_OUTLINE);
	Request spoken{chat, account, data, now, store};
	spoken.isHere = [&](const std::string &id) { return id == other; };
	AnswerRequest(spoken);
	ASSERT_THAT(spoken.toOthers, SizeIs(1));
	EXPECT_EQ(spoken.toOthers[0].first, other);
	EXPECT_EQ(spoken.toOthers[0].second.scChat->strSendUserUUID, account.substr(0, 8));

	for (const char *nobody : {"somebody", "%", "", "mia2"}) {
		profile.csPlayerInfo->strUUID = nobody;
		EXPECT_EQ(Ask(profile).scPlayerInfo->iResult, 1);
		EXPECT_EQ(Ask(profile).scPlayerInfo->actorBaseInfo->strUUID, nobody);
	}
	profile.csPlayerInfo->strUUID = other.substr(0, 9);
	EXPECT_EQ(Ask(profile).scPlayerInfo->iResult, 1) << "else the rest could be guessed letter by letter";
	tasks.csPlayerInfoAchievement.Make().strPlayerUUID = "mia";
	EXPECT_TRUE(Ask(tasks).scPlayerInfoAchievement->szAchievementList.at(0)->bGetReward);
	LogIn("mia");
	EXPECT_THAT(account, SizeIs(32)) << "nobody can sign in as a neighbour";
}

TEST_F(Answers, ABoundAccountIsFoundFromAnotherDevice)
{
	const std::string first = account;
	CSMessage bind{.iCmd = CMD_DO_BINDACCOUNT};
	bind.reqBindAccount.Make().account = Account(first, "me");
	EXPECT_EQ(Ask(bind).scBindAccount->iResult, 0);

	LogIn("");
	EXPECT_NE(account, first);
	CSMessage query{.iCmd = CMD_QUERY_BINDACCOUNT};
	query.queryBindAccount.Make().account = Account("google*me", "me");
	EXPECT_TRUE(Ask(query).scQueryBindAccount->bAccountHaveData);
	EXPECT_EQ(Ask(query).scQueryBindAccount->iPlayerDiamond, 20);
	LogIn(account, "me");
	EXPECT_EQ(account, first);

	CSMessage thief{.iCmd = CMD_RS_AUTH};
	thief.reqAuth.Make().accountInfo = Account(first, "thief");
	EXPECT_EQ(Ask(thief).scAuth->iReason, 403) << "a sign-in that is not real opens nothing, whatever it names";
	EXPECT_EQ(account, first);

	AskAll({.iCmd = CMD_RS_DELACCOUNT});
	EXPECT_EQ(Ask(CMD_QUERY_ASSETS).scErrorMsg->iErrorCode, en_ErrorCode_Permission);
	LogIn(first, "me");
	EXPECT_NE(account, first);
}
