#include "model/SignedIn.h"

#include "board/BoardSession.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "garden/OpenMap.h"
#include "model/Ledger.h"
#include "records/gs_economy.h"
#include "records/gs_login.h"
#include "records/gs_progress.h"
#include "records/kept_unsaved.h"
#include "support/CallbacksMayFail.h"
#include "support/ScriptedServices.h"

#include <gmock/gmock.h>

#include <deque>
#include <limits>

using namespace GSProto;
using testing::ElementsAre;
using testing::IsEmpty;

// What the ledger asks the server, and what it makes of the answers. KeepingTest has whole games.
class Deals : public SignedIn {
protected:
	void SetUp() override
	{
		SignedIn::SetUp();
		BoardSession::GetInstance();
		HearCounters(100);
		SayAccount(100);
	}
	void SayAccount(int diamonds, int apples = 0)
	{
		SCMessage answer{.iCmd = CMD_QUERY_ASSETS};
		answer.scQueryAssets.Make().assets = AccountAssets{.iDiamond = diamonds};
		if (apples > 0)
			answer.scQueryAssets->assets->szItemList.emplace_back(ItemInfo{.iItemID = Apple, .iCount = apples});
		server->Say(answer);
	}
	void SignInAnew() { GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_ON_RS_AUTH_OK); }
	// Restarts the ledger as after a crash: it then knows only what it had noted.
	static void Kill()
	{
		Kept::Unsaved page;
		Ledger::GetInstance().Note(page);
		Ledger::GetInstance().Load(Decode<Kept::Unsaved>(Encode(page)));
	}
	// Lets time pass, and returns the commands that deals have sent.
	std::vector<int> Asked(float seconds = 0.1f)
	{
		for (float left = seconds; left > 0; left -= 1 / 30.f)
			World::Frame(1 / 30.f);
		std::vector<int> commands = server->SentCommands();
		std::erase_if(commands, [](int command) {
			return command != CMD_EXCHANGE_SOMETHING && command != CMD_ITEMBAG && command != CMD_SIGNIN_GETAWARD &&
				   command != CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE && command != CMD_QUERY_SEVEN_DAYAWARD &&
				   command != CMD_SEVEN_DAYAWARD_GETAWARD;
		});
		return commands;
	}
	static AwardUnit Prop(int id, int value) { return {.iType = enAwardType_Prop, .iId = id, .iVal = value}; }
	void Answer(int result)
	{
		SCMessage answer{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE};
		answer.scPlayerInfoAchievementReceive.Make().iResult = result;
		server->Say(answer);
	}
	static CSMessage Question()
	{
		CSMessage question{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE};
		question.csPlayerInfoAchievementReceive.Make().iAchievementID = 5;
		return question;
	}

	static constexpr int Apple = 77;
};

TEST_F(Deals, TheAccountTellsWhatALostAnswerWouldHaveSaid)
{
	const struct {
		const char *what;
		int spent; // or given when it is negative
		int now;
		bool isAskedAgain;
	} cases[] = {
		{"taken", 30, 70, false},
		{"not taken", 30, 100, true},
		{"nobody knows, and nothing is taken twice", 30, 85, false},
		{"given", -9, 109, false},
		{"not given", -9, 100, true},
		{"nobody knows, and gifts are asked for again", -9, 77, true},
	};
	auto &reports = Script<ScriptedEngineAnalytics, EngineAnalytics>();
	for (const auto &test : cases) {
		SCOPED_TRACE(test.what);
		SayAccount(100);
		std::vector<bool> ends;
		reports.heard.clear();
		if (test.spent > 0)
			Ledger::Begin(
				{.price = {Prop(enPropId_Diamond, test.spent)}, .onEnd = [&](bool isPaid) { ends.push_back(isPaid); }});
		else
			Ledger::GiveDiamonds(-test.spent);
		EXPECT_THAT(Asked(), ElementsAre(CMD_EXCHANGE_SOMETHING));
		SignInAnew();
		EXPECT_THAT(Asked(), IsEmpty()) << "first the account is wanted";
		SayAccount(test.now);
		EXPECT_EQ(Asked().size(), test.isAskedAgain);
		EXPECT_EQ(Ledger::GetInstance().IsEmpty(), !test.isAskedAgain);
		EXPECT_THAT(reports.heard,
			ElementsAre("store_item_click type=enVornShopItemType_VAULT ID:" + std::to_string(test.spent)));
		EXPECT_EQ(ends.size(), test.spent > 0 && !test.isAskedAgain);
		Ledger::GetInstance().ForgetCallers();
		BoardSession::GetInstance().ForgetPlayer();
		HearCounters(100);
	}
}

// At midnight the server forgets what it has sold on that day.
TEST_F(Deals, OverMidnightTheBagTellsWhetherSomethingHasComeFromTheShop)
{
	constexpr int Row = 12, OtherRow = 13;
	Add<QVGame::Shop>({.mID = Row, .mItemID = Apple, .mItemType = enShopItemType_Item});
	Load();
	for (const int apples : {1, 2}) {
		AccountAssets yesterday;
		yesterday.szItemList.emplace_back(ItemInfo{.iItemID = Apple, .iCount = 1});
		yesterday.szShopedItemList.emplace_back(ShopItem{.iProductID = OtherRow, .iAlreadyBuyCount = 1});
		server->Say({.iCmd = CMD_QUERY_ASSETS, .scQueryAssets = CMD_QUERY_ASSETS_SC{.assets = yesterday}});
		Ledger::Begin({.request = {.iCmd = CMD_BUY_SHOPITEM, .buyShopItem = CMD_BUY_SHOPITEM_CS{.iShopID = Row}}});
		Asked();
		SignInAnew();
		SayAccount(100, apples);
		EXPECT_EQ(Ledger::GetInstance().IsEmpty(), apples == 2);
		BoardSession::GetInstance().ForgetPlayer();
		HearCounters(100);
	}
}

TEST_F(Deals, LeaveOneAfterTheOther)
{
	for (int i = 0; i < 2; i++)
		Ledger::GiveDiamonds(1);
	EXPECT_THAT(Asked(), ElementsAre(CMD_EXCHANGE_SOMETHING));
	SayAccount(101); // the answer to an earlier request
	EXPECT_THAT(Asked(), IsEmpty());
	EXPECT_THAT(Asked(4), IsEmpty());
	SayAccount(101); // the ledger has asked for this one, since no answer had come
	EXPECT_THAT(Asked(), ElementsAre(CMD_EXCHANGE_SOMETHING)) << "the next one";
}

TEST_F(Deals, NoneBeginsWhoseLostAnswerCouldNotBeKnown)
{
	EXPECT_THROW(
		Ledger::Begin({.price = {Prop(enPropId_Gold, 40)}, .request = {.iCmd = CMD_OPEN_CHEST}}), std::logic_error);
	EXPECT_EQ(Count(eP_Gold), 100);
}

TEST_F(Deals, ARefusalGivesThePriceBackOrIsAskedAgain)
{
	std::vector<bool> ends;
	Ledger::Begin({.price = {Prop(enPropId_Gold, 40)},
		.request = Question(),
		.gift = {Prop(enPropId_Conch, 5)},
		.onEnd = [&](bool isDone) { ends.push_back(isDone); }});
	EXPECT_EQ(Count(eP_Gold), 60);
	EXPECT_THAT(Asked(), ElementsAre(CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE));
	Answer(1);
	EXPECT_EQ(Count(eP_Gold), 100);
	EXPECT_EQ(Count(eP_Conch), 100);
	EXPECT_THAT(ends, ElementsAre(false));

	const auto press = [] {
		Ledger::Begin({.request = Question(), .gift = {Prop(enPropId_Conch, 5)}, .once = "task 5", .insists = true});
	};
	press();
	for (float pause : {0.f, 1.f, 2.f, 4.f}) {
		press(); // a double click at first, later a click while the deal is under way
		EXPECT_THAT(Asked(pause * 0.8f), IsEmpty());
		EXPECT_THAT(Asked(pause * 0.2f + 0.1f), ElementsAre(CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE));
		Answer(pause == 4 ? 0 : 1);
	}
	EXPECT_EQ(Count(eP_Conch), 105);
	EXPECT_TRUE(Ledger::GetInstance().IsEmpty());

	auto &reports = Script<ScriptedEngineAnalytics, EngineAnalytics>();
	Ledger::GiveDiamonds(9);
	for (int i = 0; i < 3; i++) {
		EXPECT_THAT(Asked(5), ElementsAre(CMD_EXCHANGE_SOMETHING));
		server->Say({.iCmd = CMD_EXCHANGE_SOMETHING, .scExchangeThing = CMD_EXCHANGE_SOMETHING_SC{.iResult = i < 2}});
	}
	EXPECT_TRUE(Ledger::GetInstance().IsEmpty());
	EXPECT_EQ(reports.heard.size(), 1u) << "it is still the same one";
}

TEST_F(Deals, APriceComesBackWhenItIsTooLateForWhatItWasPaidFor)
{
	const CallbacksMayFail onPurpose;
	const struct {
		std::function<bool()> onPaid;
		int gold;
	} cases[] = {
		{[] { return true; }, 70},
		{[] { return false; }, 100},
		{[]() -> bool { throw std::runtime_error("on purpose"); }, 100},
	};
	for (const auto &test : cases) {
		std::vector<bool> ends;
		BoardCounters::GetInstance().Set(eP_Gold, 100);
		Ledger::Begin({.price = {Prop(enPropId_Gold, 30)}, .onPaid = test.onPaid, .onEnd = [&](bool isBought) {
						   ends.push_back(isBought);
					   }});
		EXPECT_EQ(Count(eP_Gold), test.gold);
		EXPECT_THAT(ends, ElementsAre(test.gold == 70));
	}
	static const Deed deed(
		"fails", [](const std::string &) -> bool { throw std::runtime_error("on purpose"); }, Deed::Anywhere);
	Ledger::GetInstance().SetMap(eMM_MainGame, 0, true);
	Ledger::Begin({.price = {Prop(enPropId_Gold, 30)}, .deed = &deed});
	EXPECT_EQ(Count(eP_Gold), 100);
	Ledger::Begin({.request = Question(), .gift = {Prop(enPropId_Conch, 5)}, .deed = &deed});
	Asked();
	Answer(0);
	EXPECT_EQ(Count(eP_Conch), 105) << "nothing was paid that could come back";
}

TEST_F(Deals, AfterAKillEachGoesOnWhereItWas)
{
	static const Deed deed("of the map", [](const std::string &) {
		BoardCounters::GetInstance().Add(eP_Conch, 5);
		return true;
	});
	const Deal::Awards diamonds = {Prop(enPropId_Diamond, 30)}, gold = {Prop(enPropId_Gold, 40)},
					   conches = {Prop(enPropId_Conch, 5)};
	const CSMessage login{.iCmd = CMD_SEVEN_DAYAWARD_GETAWARD, .csSevenDayAwardGet = CMD_SEVEN_DAYAWARD_GETAWARD_CS()};
	const CSMessage tasks{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_CREATE,
		.csPlayerinfoAchievementCreate = CMD_PLAYERINFO_ACHIEVEMENT_CREATE_CS()};
	const auto refusal = [] {
		SCMessage answer{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_CREATE};
		answer.scPlayerinfoAchievementCreate.Make().iResult = 1;
		return answer;
	}();
	const struct {
		const char *what;
		Deal deal;
		int account; // after the kill
		int asked;   // the first command after the kill; 0: none
		int gold, conches, toPay = 0;
	} cases[] = {
		{"paid, and the answer was lost", {.price = diamonds, .gift = conches}, 70, 0, 100, 105},
		{"not paid yet", {.price = diamonds, .gift = conches}, 100, CMD_EXCHANGE_SOMETHING, 100, 100, 30},
		{"paid for what went with the game", {.price = diamonds, .onPaid = [] { return true; }}, 70,
			CMD_EXCHANGE_SOMETHING, 100, 100},
		{"not paid yet for what went with the game", {.price = diamonds, .onPaid = [] { return true; }}, 100, 0, 100,
			100},
		{"only the records were asked", {.request = login, .gift = conches, .about = "2"}, 100,
			CMD_QUERY_SEVEN_DAYAWARD, 100, 100},
		{"paid, and the records come next", {.price = diamonds, .request = login, .gift = conches, .about = "2"}, 70,
			CMD_QUERY_SEVEN_DAYAWARD, 100, 100},
		{"there are no records, and refused now it had been done", {.price = gold, .request = tasks, .gift = conches},
			100, 0, 60, 105},
		{"it waits for its map", {.price = gold, .deed = &deed}, 100, 0, 60, 105},
	};
	for (const auto &test : cases) {
		SCOPED_TRACE(test.what);
		Ledger::GetInstance().SetMap(eMM_MainGame, 0, false);
		Ledger::Begin(test.deal);
		Asked();
		Kill();
		SayAccount(test.account);
		Ledger::GetInstance().SetMap(eMM_MainGame, 0, true);
		const std::vector<int> asked = Asked(4);
		EXPECT_EQ(asked.empty() ? 0 : asked[0], test.asked);
		if (test.deal.request.iCmd == tasks.iCmd)
			server->Say(refusal);
		EXPECT_EQ(Count(eP_Gold), test.gold);
		EXPECT_EQ(Count(eP_Conch), test.conches);
		EXPECT_EQ(Ledger::GetInstance().SetAside(eP_Diamond), test.toPay);
		EXPECT_EQ(Ledger::GetInstance().IsEmpty(), test.asked == 0);
		BoardSession::GetInstance().ForgetPlayer();
		HearCounters(100);
		SayAccount(100);
	}
}

// A price that was paid in a lost garden is lost with it, but not what the server has taken.
TEST_F(Deals, WhatTheServerHasTakenIsNotLostWithAGarden)
{
	for (bool isPaidInDiamonds : {true, false}) {
		Ledger::Begin({.price = {Prop(isPaidInDiamonds ? enPropId_Diamond : enPropId_Gold, 30)},
			.request = {.iCmd = CMD_ITEMBAG, .csItemBag = CMD_ITEMBAG_CS{.iItemID = Apple, .iItemCount = 1}},
			.gift = {Prop(enPropId_Conch, 5)}});
		if (isPaidInDiamonds) {
			EXPECT_THAT(Asked(), ElementsAre(CMD_EXCHANGE_SOMETHING));
			server->Say({.iCmd = CMD_EXCHANGE_SOMETHING, .scExchangeThing = CMD_EXCHANGE_SOMETHING_SC()});
			SayAccount(70, 1);
		}
		EXPECT_THAT(Asked(), ElementsAre(CMD_ITEMBAG));
		SignInAnew();
		Ledger::GetInstance().HearOfOthers(true);
		SayAccount(70, 1); // the request was lost
		EXPECT_EQ(Asked().size(), isPaidInDiamonds);
		EXPECT_EQ(Ledger::GetInstance().IsEmpty(), !isPaidInDiamonds);
		BoardSession::GetInstance().ForgetPlayer();
		HearCounters(100);
		SayAccount(100, 1);
	}
}

// The answer to a claim does not say whether anything was due.
TEST_F(Deals, APresentThatAnotherDeviceHasTakenIsNotGivenAgain)
{
	std::vector<bool> ends;
	auto claim = [&] {
		CSMessage request{.iCmd = CMD_SEVEN_DAYAWARD_GETAWARD};
		request.csSevenDayAwardGet.Make();
		Ledger::Begin({.request = request, .gift = {Prop(enPropId_Conch, 5)}, .about = "2", .onEnd = [&](bool isDone) {
						   ends.push_back(isDone);
					   }});
	};
	auto sayTaken = [&](std::vector<std::int32_t> days) {
		SCMessage records{.iCmd = CMD_QUERY_SEVEN_DAYAWARD};
		records.scQuerySevenDayAward.Make().szHaveGetAwardList = std::move(days);
		server->Say(records);
	};
	claim();
	EXPECT_THAT(Asked(), ElementsAre(CMD_QUERY_SEVEN_DAYAWARD));
	sayTaken({1, 2});
	EXPECT_THAT(Asked(), IsEmpty());
	EXPECT_EQ(Count(eP_Conch), 100);
	EXPECT_THAT(ends, ElementsAre(false));

	claim();
	EXPECT_THAT(Asked(), ElementsAre(CMD_QUERY_SEVEN_DAYAWARD));
	sayTaken({1});
	EXPECT_THAT(Asked(), ElementsAre(CMD_SEVEN_DAYAWARD_GETAWARD));
	SignInAnew(); // the answer is lost
	SayAccount(100);
	EXPECT_THAT(Asked(4), ElementsAre(CMD_QUERY_SEVEN_DAYAWARD));
	sayTaken({1, 2});
	EXPECT_EQ(Count(eP_Conch), 105);
	EXPECT_THAT(ends, ElementsAre(false, true));
	EXPECT_TRUE(Ledger::GetInstance().IsEmpty());
}

TEST_F(Deals, EnergyGoesToTheMapWhereItWasEarned)
{
	const struct {
		eMapMode begun, ended;
		ePropId energy;
	} cases[] = {{eMM_MainGame, eMM_Instancing1, eP_Energy}, {eMM_MainGame, eMM_ActivityMap, eP_Energy},
		{eMM_ActivityMap, eMM_MainGame, eP_ActivityInstanceEnergy}, {eMM_Instancing1, eMM_Instancing1, eP_Energy}};
	auto enter = [](eMapMode map) {
		OpenMap::m_MapMode = map;
		Ledger::GetInstance().SetMap(map, std::numeric_limits<int>::max(), true);
	};
	for (const auto &[begun, ended, energy] : cases) {
		SCOPED_TRACE(begun * 10 + ended);
		const int home = Count(eP_Energy), festival = Count(eP_ActivityInstanceEnergy);
		enter(begun);
		Ledger::Begin({.request = Question(), .gift = {Prop(enPropId_CostIron, 30)}, .insists = true});
		Asked();
		enter(ended);
		Answer(0);
		Asked();
		EXPECT_EQ(Count(eP_Energy) - home, energy == eP_Energy ? 30 : 0);
		EXPECT_EQ(Count(eP_ActivityInstanceEnergy) - festival, energy == eP_Energy ? 0 : 30);
	}
}

// On a slow connection a purchase is asked for twice, so two answers come. They name the pack and not the order.
TEST_F(Deals, AnAnswerToOnePurchaseEndsNoOther)
{
	constexpr int Ok = enCommonResult_OK, No = enCommonResult_Fail;
	std::vector<std::string> ended;
	const auto buy = [&](const std::string &order, const std::string &product = "pack") {
		Ledger::Begin({.request = {.iCmd = CMD_BUY_PRODUCT,
						   .csBuyProduct = CMD_BUY_PRODUCT_CS{.strProductID = product, .orderSn = order}},
			.onEnd = [&ended, order](
						 bool isDone) { ended.push_back(order + (isDone ? " is there" : " is refused")); }});
		Asked();
	};
	const auto answer = [&](int result, const std::string &product = "pack") {
		server->Say(
			{.iCmd = CMD_BUY_PRODUCT, .scBuyProduct = CMD_BUY_PRODUCT_SC{.iResult = result, .strProductID = product}});
		Asked();
	};
	for (int second : {Ok, No}) { // a server may refuse what it knows already
		ended.clear();
		buy("first");
		Asked(4);
		answer(Ok);
		buy("next");
		answer(second);
		EXPECT_THAT(ended, ElementsAre("first is there"));
		answer(Ok);
		EXPECT_THAT(ended, ElementsAre("first is there", "next is there"));
	}
	ended.clear();
	buy("first");
	buy("next");
	Asked(4);
	for (int result : {No, No, Ok})
		answer(result);
	EXPECT_THAT(ended, ElementsAre("first is refused", "next is there"));
	ended.clear();
	buy("first");
	server->Say({.iCmd = CMD_ERROR_MSG}); // an error about something else
	Asked(2);
	answer(Ok);
	buy("card", "com.fenro.card");
	answer(Ok);
	EXPECT_THAT(ended, ElementsAre("first is there"));
	answer(Ok, "card");
	EXPECT_THAT(ended, ElementsAre("first is there", "card is there"));
	ended.clear();
	buy("first");
	server->Say({.iCmd = CMD_ERROR_MSG}); // an error in place of the answer
	Asked(2);
	answer(Ok);
	buy("next");
	Asked(4);
	answer(Ok);
	EXPECT_THAT(ended, ElementsAre("first is there", "next is there"));
	SignInAnew(); // the second answer was still on its way, and is lost now
	SayAccount(100);
	buy("first");
	answer(Ok);
	EXPECT_TRUE(Ledger::GetInstance().IsEmpty());
}

// The game tells the server of each function that opens, and the server answers with all that are open.
TEST_F(Deals, APresentIsThereWhenTheServerKnowsThatItWasTaken)
{
	const auto say = [this](int open) {
		server->Say({.iCmd = CMD_UPDATE_GUIDESTEP, .scUpdateGuideStep = CMD_UPDATE_GUIDESTEP_SC{.iGuideStep = open}});
	};
	Ledger::Begin(
		{.request = {.iCmd = CMD_UPDATE_GUIDESTEP, .csUpdateGuideStep = CMD_UPDATE_GUIDESTEP_CS{.iGuideStep = 0b101}},
			.gift = {Prop(enPropId_Conch, 5)}});
	Asked();
	say(0b011);
	EXPECT_EQ(Count(eP_Conch), 100);
	say(0b111);
	EXPECT_EQ(Count(eP_Conch), 105);
}

// Another deal has sent its request in between, so the purchase was not the last one.
TEST_F(Deals, APurchaseWhoseAnswerWasLostIsNotGivenUpWhenTheServerKnowsIt)
{
	for (const bool isKilled : {false, true}) {
		SayAccount(100);
		Ledger::GiveDiamonds(9);
		Asked();
		server->Say({.iCmd = CMD_EXCHANGE_SOMETHING, .scExchangeThing = CMD_EXCHANGE_SOMETHING_SC{.iResult = 1}});
		Ledger::Begin({.request = {.iCmd = CMD_BUY_PRODUCT, .csBuyProduct = CMD_BUY_PRODUCT_CS{.orderSn = "order"}},
			.gift = {Prop(enPropId_Conch, 5)}});
		EXPECT_THAT(Asked(4), ElementsAre(CMD_EXCHANGE_SOMETHING));
		const int conches = Count(eP_Conch);
		if (isKilled)
			Kill();
		SignInAnew();
		SayAccount(109);
		Asked(4);
		SayAccount(109);
		Asked();
		server->Say({.iCmd = CMD_BUY_PRODUCT, .scBuyProduct = CMD_BUY_PRODUCT_SC{.iResult = enCommonResult_Fail}});
		EXPECT_EQ(Count(eP_Conch), conches + 5) << isKilled;
		EXPECT_TRUE(Ledger::GetInstance().IsEmpty());
	}
}

// The next deal has its turn soon, whatever becomes of the first one, and the caller of the first one is told how it
// has ended.
TEST_F(Deals, NoneHoldsUpTheOthers)
{
	const Deal payment{.price = {Prop(enPropId_Diamond, 3)}};
	const Deal task{.request = Question(), .gift = {Prop(enPropId_Conch, 5)}, .insists = true};
	const Deal pack{.request = {.iCmd = CMD_BUY_PRODUCT, .csBuyProduct = CMD_BUY_PRODUCT_CS{.strProductID = "pack"}},
		.gift = {Prop(enPropId_Conch, 5)}};
	const Deal present{
		.request = {.iCmd = CMD_UPDATE_GUIDESTEP, .csUpdateGuideStep = CMD_UPDATE_GUIDESTEP_CS{.iGuideStep = 0b101}},
		.gift = {Prop(enPropId_Conch, 5)}};
	Deal ofFestival{.gift = {{.iType = enAwardType_Element, .iId = 601, .iVal = 1}}, .map = eMM_ActivityMap};
	ofFestival.price = {Prop(enPropId_Gold, 40)};
	enum Answer { Comes, Fails, StaysAway, IsEmpty };
	const struct {
		const char *what;
		const Deal &deal;
		std::vector<Answer> answers; // to the first questions; all later ones are like the last
		float delay = 0;
	} cases[] = {
		{"every answer takes its time", payment, {Comes}, 4},
		{"the question is refused, and so is that for the account", payment, {Fails, Fails, Comes}},
		{"neither is answered", payment, {StaysAway, StaysAway, Comes}},
		{"nothing is ever answered", payment, {StaysAway}},
		{"nothing but errors", task, {Fails}},
		{"the server does not know the task", task, {StaysAway, IsEmpty}},
		{"the server says only that it is done", present, {Comes}},
		{"the festival is over", ofFestival, {Comes}},
		{"real money, and the server's disk is full for long", pack,
			{Fails, Fails, Fails, Fails, Fails, Fails, Fails, Fails, Comes}},
	};
	for (const auto &test : cases) {
		SCOPED_TRACE(test.what);
		std::vector<bool> ends;
		Deal first = test.deal;
		first.onEnd = [&](bool isDone) { ends.push_back(isDone); };
		Ledger::Begin(first);
		bool hasOther = false;
		std::deque<std::pair<double, SCMessage>> line;
		std::size_t asked = 0;
		double otherAt = 0;
		const double begin = Time::Real();
		for (bool isBegun = false; Time::Real() < begin + 400 && (!hasOther || ends.empty());) {
			World::Frame(0.1f);
			if (!std::exchange(isBegun, true))
				Ledger::Begin({.request = {.iCmd = CMD_ITEMBAG, .csItemBag = CMD_ITEMBAG_CS{.iItemID = Apple}},
					.onEnd = [&](bool) { hasOther = true; }});
			for (const CSMessage &question : server->Sent()) {
				if (question.iCmd == CMD_ITEMBAG) {
					otherAt = Time::Real() - begin;
					line.push_back({Time::Real(), {.iCmd = CMD_ITEMBAG, .scItemBag = CMD_ITEMBAG_SC()}});
					continue;
				}
				SCMessage answer{.iCmd = question.iCmd};
				if (question.iCmd == CMD_EXCHANGE_SOMETHING)
					answer.scExchangeThing = CMD_EXCHANGE_SOMETHING_SC{.iSeqID = question.csExchangeThing->iSeqID};
				else if (question.iCmd == CMD_QUERY_ASSETS)
					answer.scQueryAssets.Make().assets = AccountAssets{.iDiamond = 100};
				else if (question.iCmd == CMD_PLAYERINFO_ACHIEVEMENT)
					answer.scPlayerInfoAchievement.Make();
				else if (question.iCmd == CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE)
					answer.scPlayerInfoAchievementReceive.Make().iResult = 1;
				else if (question.iCmd == CMD_UPDATE_GUIDESTEP)
					answer.scUpdateGuideStep.Make();
				else if (question.iCmd == CMD_BUY_PRODUCT)
					answer.scBuyProduct.Make().strProductID = question.csBuyProduct->strProductID;
				else
					continue;
				const Answer kind = test.answers[std::min(asked++, test.answers.size() - 1)];
				if (kind == Fails)
					answer = {.iCmd = CMD_ERROR_MSG, .scErrorMsg = CMD_ERROR_MSG_SC()};
				if (kind != StaysAway)
					line.push_back({Time::Real() + test.delay, answer});
			}
			for (; !line.empty() && line.front().first <= Time::Real(); line.pop_front())
				server->Say(line.front().second);
		}
		EXPECT_TRUE(hasOther);
		EXPECT_LT(otherAt, 45);
		EXPECT_EQ(ends.size(), 1u);
		if (&test.deal == &pack) {
			EXPECT_THAT(ends, ElementsAre(true)) << "it is never given up";
			EXPECT_EQ(Count(eP_Conch), 105);
		}
		EXPECT_EQ(Count(eP_Gold), 100);
		EXPECT_TRUE(Ledger::GetInstance().IsEmpty());
		BoardSession::GetInstance().ForgetPlayer();
		HearCounters(100);
		SayAccount(100);
	}
}
