#include "board/BoardSession.h"
#include "engine/Notebook.h"
#include "engine/Text.h"
#include "garden/PlayerMap.h"
#include "model/Ledger.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"
#include "server/Account.h"
#include "support/HomeGame.h"

#include <filesystem>

using namespace GSProto;

// One garden on two devices. The connection of the first one dies while the player does something; he goes on at the
// other one, and comes back.
class TwoDevices : public HomeGame {
protected:
	static constexpr int First = 604, Second = 605; // elements that tell which device has played
	static constexpr int Present = 5;

	TwoDevices()
	{
		server.atFrameEnd = [this, endFrame = server.atFrameEnd] {
			endFrame();
			Notebook::Finish(); // requests wait for the disk, and the game's time passes faster here than the disk's
			hasHeard |=
				player.Sees("SampleTips") && player.Read("SampleTips").find("another device") != std::string::npos;
		};
		TakeUp("one");
	}

	void TakeUp(const std::string &device)
	{
		Kill();
		const std::string folder = testing::TempDir() + "/device " + device;
		std::filesystem::create_directories(folder);
		Notebook::Open(folder);
		Preferences::SetText("DeviceID", device);
		Start();
		Settle();
	}
	void Settle()
	{
		ASSERT_TRUE(player.PassUntil([] { return BoardStands() && !BoardSession::GetInstance().HasUnsaved(); }, 60));
	}
	void Put(int element) { TileMapEditorManager::instance->Elements()->CreateBlockNear({32, 22}, element); }
	bool Has(int element) { return !Near({32, 22}, element).empty(); }
	static int Conches() { return BoardCounters::GetInstance().Get(eP_Conch); }

	// Gives the player a mail and a task of the day with rewards that can be taken once, new ones at each call.
	void LayOutRewards()
	{
		round++;
		server->Arrange(Preferences::GetText(LocalConstKey::UserUUID), [&](Request &request) {
			CMD_MAIL_LIST_SC box;
			MailUnit mail{.strMailUUID = "present " + ToText(round),
				.iSendSec = std::int32_t(request.now / 1000),
				.iRemaindSec = 10'000'000};
			mail.szAttachment.emplace_back(
				AwardUnit{.iType = enAwardType_Prop, .iId = enPropId_Conch, .iVal = Present});
			box.mailList.emplace_back(mail);
			request.Save(box);
			taskOfDay = request.data.dayTasks.mSzDataList.at(round)->mID;
			CMD_DAY_TASK_REQ_SC ofDay{.iLastCreateTime = std::uint32_t(request.now / 1000)};
			ofDay.stTaskDataList.emplace_back(
				DayTaskData{.iTaskID = taskOfDay, .iGetRewardStatus = en_GetRewardStatus_CanGetReward});
			request.Save(ofDay);
		});
	}
	// Takes a reward as the windows do.
	void Take(int command)
	{
		CSMessage request{.iCmd = command};
		if (command == CMD_MAIL_GET_ATTACHMENT)
			request.csMailGetAttachment.Make().strMailUUID = "present " + ToText(round);
		else
			request.csDayTaskGetReward.Make().iTaskID = taskOfDay;
		Ledger::Begin({.request = request,
			.gift = {{.iType = enAwardType_Prop, .iId = enPropId_Conch, .iVal = Present}},
			.insists = command != CMD_MAIL_GET_ATTACHMENT});
	}

	int round = 0, taskOfDay = 0;
	bool hasHeard = false;
};

TEST_F(TwoDevices, ARewardComesOnceAndTheGardenOfWhoeverPlayedLastHolds)
{
	const struct {
		const char *what;
		bool isHeard, isTakenElsewhere;
	} cases[] = {
		{"the request is lost", false, false},
		{"the request is lost, and the other device is quicker", false, true},
		{"the answer is lost", true, false},
	};
	for (int command : {CMD_MAIL_GET_ATTACHMENT, CMD_DAY_TASK_GET_REWARD})
		for (const auto &test : cases) {
			SCOPED_TRACE(testing::Message() << command << ": " << test.what);
			LayOutRewards();
			const int before = Conches();
			server->HoldAnswers(command);
			server->HearOnly(test.isHeard ? 100 : 0);
			Take(command);
			player.Pass(0.1f);
			server->HearOnly(0);
			Put(First);
			player.Pass(20); // the player looks at his garden for a while
			Kill();
			server->Stop();
			server->Start();
			server->ReleaseAnswers();

			TakeUp("two");
			Put(Second);
			if (test.isTakenElsewhere)
				Take(command);
			Settle();
			TakeUp("one");
			EXPECT_TRUE(std::exchange(hasHeard, false)) << "of why his last moves are gone";
			EXPECT_EQ(Conches(), before + Present);
			EXPECT_TRUE(Has(Second));
			EXPECT_FALSE(Has(First));
			for (Cell cell : Near({32, 22}, Second))
				TileMapEditorManager::instance->Elements()->RemoveBlockAt(cell);
			Settle();
		}
}

// A level that is gone with its garden is reached again. A present is not taken again.
TEST_F(TwoDevices, OnlyDiamondsThatWereNotEarnedInALostGardenStay)
{
	const auto diamonds = [] { return BoardCounters::GetInstance().Get(eP_Diamond); };
	const auto deafen = [&] { server->HearOnly(0); };
	const auto reachALevel = [&] {
		deafen();
		BoardCounters::GetInstance().Add(eP_Exp, 50);
	};
	const auto take = [&](const AwardUnit &present) {
		return [=, this] {
			LayOutRewards();
			Ledger::Begin(
				{.request = {.iCmd = CMD_MAIL_GET_ATTACHMENT,
					 .csMailGetAttachment = CMD_MAIL_GET_ATTACHMENT_CS{.strMailUUID = "present " + ToText(round)}},
					.gift = {present},
					.onEnd = [=](bool) { deafen(); }});
		};
	};
	const auto aLevel = take({.iType = enAwardType_Prop, .iId = enPropId_Exp, .iVal = 50});
	const auto diamondsOfAPresent = take({.iType = enAwardType_Prop, .iId = enPropId_Diamond, .iVal = Present});
	for (const auto &[earn, stay] :
		{std::pair<std::function<void()>, int>(reachALevel, 0), {aLevel, 0}, {diamondsOfAPresent, Present}}) {
		const int before = diamonds();
		earn();
		player.Pass(1);
		Put(First);
		player.Pass(2);
		ASSERT_FALSE(Ledger::GetInstance().IsEmpty()) << "the server has not been asked for them yet";
		Kill();
		server->Stop();
		server->Start();
		TakeUp("two");
		Put(Second);
		Settle();
		TakeUp("one");
		EXPECT_EQ(diamonds(), before + stay);
	}
}
