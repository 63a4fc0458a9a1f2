#include "garden/BoardCounters.h"

#include "board/BoardSession.h"
#include "core/GlobalEventManager.h"
#include "engine/World.h"
#include "records/gs_board.h"
#include "support/ScriptedServer.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

class Counters : public testing::Test {
protected:
	~Counters() override { World::End(); }

	// Sets all counters, as the server does after a login.
	void HearAll(int value)
	{
		for (int id = eP_Gold; id < eP_Num; id++)
			counters.SetFromServer(ePropId(id), value);
	}

	BoardCounters &counters = BoardCounters::GetInstance();
};

TEST_F(Counters, AreTheServersOnceAndThenTheBoards)
{
	counters.Add(eP_Gold, 7);
	counters.PassTime(2.5);
	EXPECT_EQ(counters.Get(eP_Gold), -1);
	EXPECT_FALSE(counters.IsUploadDue()) << "nothing is known yet";
	HearAll(100);
	EXPECT_EQ(counters.Get(eP_Gold), 107) << "what was gained before comes on top";
	EXPECT_EQ(counters.Get(eP_TotalTimeInApp), 102);

	HearAll(50);
	EXPECT_EQ(counters.Get(eP_Gold), 107);
	EXPECT_EQ(counters.Get(eP_Diamond), 50);
	EXPECT_EQ(counters.Get(eP_TotalTimeInApp), 102);
	counters.SetFromServer(eP_TotalTimeInApp, 200);
	EXPECT_EQ(counters.Get(eP_TotalTimeInApp), 200);

	counters.Add(eP_Gold, -1000);
	EXPECT_EQ(counters.Get(eP_Gold), 0);
	counters.Set(eP_Gold, 2'000'000'000);
	counters.Add(eP_Gold, 2'000'000'000);
	EXPECT_EQ(counters.Get(eP_Gold), 2147483647);
}

TEST_F(Counters, TellEachChangeOnceWhoeverHasMadeIt)
{
	std::vector<std::array<int, 3>> heard; // the counter, its value, and the change
	const auto told = [&](auto &&change) {
		heard.clear();
		change();
		return heard;
	};
	GlobalEventManager::GetInstance().SubscribeEvent(EVENT_UI_PROPERTY_REFRESH, [&](int, const Value &args) {
		const auto &news = CargoOf<EventArgs_UIPropertyRefresh>(args);
		heard.push_back({news.propkId, news.iCurrentValue, news.iChangeValue});
		if (news.propkId == eP_Energy && news.iCurrentValue == 7)
			counters.Set(eP_Energy, 8); // a listener may change the counter again
	});
	using News = std::array<int, 3>;
	EXPECT_EQ(told([&] { HearAll(5); }).size(), std::size_t(eP_Num - eP_Gold)) << "gained long ago";
	EXPECT_THAT(heard.front(), (News{eP_Gold, 5, 0}));
	EXPECT_THAT(told([&] { HearAll(5); }), IsEmpty());
	EXPECT_THAT(told([&] { counters.Add(eP_Gold, 3); }), ElementsAre(News{eP_Gold, 8, 3}));
	EXPECT_THAT(told([&] { counters.Add(eP_Gold, -2); }), ElementsAre(News{eP_Gold, 6, -2}));
	EXPECT_THAT(told([&] { counters.Set(eP_Gold, 6); }), IsEmpty());
	EXPECT_THAT(told([&] { counters.Set(eP_Energy, 7); }), ElementsAre(News{eP_Energy, 7, 0}, News{eP_Energy, 8, 0}));
	EXPECT_THAT(told([&] { counters.SetFromServer(eP_Diamond, 4); }), ElementsAre(News{eP_Diamond, 4, -1}));
	EXPECT_THAT(told([&] { counters.Restore("1#1#9#1#9#8"); }), ElementsAre(News{eP_Gold, 9, 0}));

	const auto signInAgain = [&](int gold) {
		counters.BeginUpload();
		counters.EndUpload(true);
		counters.ResetProps();
		counters.SetFromServer(eP_Gold, gold);
	};
	EXPECT_THAT(told([&] { signInAgain(9); }), IsEmpty());
	EXPECT_THAT(told([&] { signInAgain(2); }), ElementsAre(News{eP_Gold, 2, -7}));
}

TEST_F(Counters, GoUpTogetherUntilTheyAreSaved)
{
	HearAll(5);
	const std::string text = counters.BeginUpload();
	EXPECT_THAT(text, StartsWith("1#1#5#1#9#5#1#12#5#1#10#5#1#14#5#"));
	EXPECT_THAT(text, HasSubstr("#1#28#5#1#29#5#1#30#5"));
	counters.EndUpload(true);
	EXPECT_FALSE(counters.IsUploadDue());

	counters.Set(eP_Energy, 5);
	counters.Add(eP_Diamond, 1);
	counters.Add(eP_GoldLifeEarned, 1);
	EXPECT_FALSE(counters.IsUploadDue());
	counters.Add(eP_Energy, 1);
	counters.BeginUpload();
	EXPECT_FALSE(counters.IsUploadDue()) << "one at a time";
	counters.Add(eP_Energy, 1);
	counters.EndUpload(false);
	EXPECT_THAT(counters.BeginUpload(), HasSubstr("#1#9#7#"));

	counters.ResetProps();
	EXPECT_EQ(counters.Get(eP_Energy), 7) << "the upload may not have arrived";
	EXPECT_TRUE(counters.IsUploadDue());
	counters.BeginUpload();
	counters.EndUpload(true);
	counters.ResetProps();
	EXPECT_FALSE(counters.IsKnown(eP_Energy));
	EXPECT_TRUE(counters.IsKnown(eP_OrderMadeCount));
	counters.ForgetAll();
	EXPECT_FALSE(counters.IsKnown(eP_OrderMadeCount));
}

TEST_F(Counters, SpendingCountsForTheTasksOfTheDay)
{
	ScriptedServer server;
	BoardSession::GetInstance(); // creates the session, which reports to the server what was spent
	HearAll(500);
	counters.Set(eP_Gold, 320);
	World::Frame(1 / 30.f);
	const auto gold = server.Sent(GSProto::CMD_IMESSAGELAYER).csImessageLayer;
	EXPECT_EQ(gold->iIMessageLayerMethodID, 3);
	EXPECT_EQ(gold->iParamType, 152);
	EXPECT_EQ(gold->iParamValue, 180);
	counters.SetFromServer(eP_Diamond, 490);
	World::Frame(1 / 30.f);
	const auto diamonds = server.Sent(GSProto::CMD_IMESSAGELAYER).csImessageLayer;
	EXPECT_EQ(diamonds->iParamType, 158);
	EXPECT_EQ(diamonds->iParamValue, 10);

	counters.Set(eP_Gold, 500);
	counters.Add(eP_Energy, -5);
	counters.ForgetAll();
	World::Frame(1 / 30.f);
	EXPECT_FALSE(server.Sent(GSProto::CMD_IMESSAGELAYER).csImessageLayer);
}
