#include "model/SignedIn.h"

#include "board/BoardSession.h"
#include "engine/World.h"
#include "model/Ledger.h"
#include "records/gs_economy.h"
#include "records/gs_progress.h"

#include <gmock/gmock.h>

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
	// The commands of those deals that have left.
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
	for (const auto &test : cases) {
		SCOPED_TRACE(test.what);
		SayAccount(100);
		std::vector<bool> ends;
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
		EXPECT_EQ(ends.size(), test.spent > 0 && !test.isAskedAgain);
		Ledger::GetInstance().ForgetCallers();
		BoardSession::GetInstance().ForgetPlayer();
		HearCounters(100);
	}
}

TEST_F(Deals, LeaveOneAfterTheOther)
{
	for (int i = 0; i < 2; i++)
		Ledger::GiveDiamonds(1);
	EXPECT_THAT(Asked(), ElementsAre(CMD_EXCHANGE_SOMETHING));
	SayAccount(101); // of a question before it
	EXPECT_THAT(Asked(), IsEmpty());
	EXPECT_THAT(Asked(4), IsEmpty());
	SayAccount(101); // asked for, since no answer has come
	EXPECT_THAT(Asked(), ElementsAre(CMD_EXCHANGE_SOMETHING)) << "the next one";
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

	for (int i = 0; i < 2; i++) // a double press
		Ledger::Begin({.request = Question(), .gift = {Prop(enPropId_Conch, 5)}, .once = "task 5", .insists = true});
	for (float pause : {0.f, 1.f, 2.f, 4.f}) {
		EXPECT_THAT(Asked(pause * 0.8f), IsEmpty());
		EXPECT_THAT(Asked(pause * 0.2f + 0.1f), ElementsAre(CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE));
		Answer(pause == 4 ? 0 : 1);
	}
	EXPECT_EQ(Count(eP_Conch), 105);
	EXPECT_TRUE(Ledger::GetInstance().IsEmpty());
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
