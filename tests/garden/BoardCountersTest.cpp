#include "garden/BoardCounters.h"

#include "board/BoardSession.h"
#include "engine/World.h"
#include "records/gs_board.h"
#include "support/ScriptedServer.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::StartsWith;

class Counters : public testing::Test {
protected:
	~Counters() override { World::End(); }

	// What the server says after a login.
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
	BoardSession::GetInstance(); // it tells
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
