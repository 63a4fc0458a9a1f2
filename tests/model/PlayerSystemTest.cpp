#include "model/SignedIn.h"

#include "core/LocalConstKey.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSystem.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"
#include "records/gs_social.h"
#include "support/CallbacksMayFail.h"

using namespace GSProto;
using testing::ElementsAre;
using testing::IsEmpty;

class People : public SignedIn {
protected:
	SCMessage Profile(const std::string &uuid, int sex, int deaths)
	{
		SCMessage answer{.iCmd = CMD_QUERY_PLAYERINFO};
		auto &body = answer.scPlayerInfo.Make();
		body.actorBaseInfo = ActorBaseInfo{.strUUID = uuid, .strActorName = "Ada", .iSex = sex};
		body.accountSegmentInfo = AccountSegment{.iKillCount = 3, .iDeathCount = deaths, .strTeamName = "Bees"};
		return answer;
	}
};

TEST_F(People, OwnProfileIsKeptAndThoseOfOthersAreHandedOut)
{
	Preferences::SetText(LocalConstKey::UserUUID, "me");
	auto &told = Hear<EventArgs_PlayerInfoRefreshInfo>(EVENT_GLOBAL_CMD_PLAYERINFOREFRESH);
	const RecordRef<PlayInfoData> own = OwnProfile();
	server->Say(Profile("me", 1, 2));
	server->Say(Profile("me", 2, 0));
	server->Say(Profile("you", 0, 0));
	ASSERT_EQ(told.size(), 3u);
	EXPECT_EQ(told[0].mPlayerInfo, own);
	EXPECT_FALSE(own->mSex) << "a third value changes nothing";
	EXPECT_EQ(own->mSurvival, 0);
	EXPECT_FALSE(told[2].mPlayerInfo == own);
	EXPECT_EQ(told[2].mPlayerInfo->mFightTeam, "Bees");
	EXPECT_EQ(own->mUUID, "me");
	const CallbacksMayFail mayFail;
	server->Say({.iCmd = CMD_QUERY_PLAYERINFO});
	EXPECT_EQ(told.size(), 3u);
}

TEST_F(People, AchievementsReachTheTasks)
{
	HearCounters(4);
	auto &created = Hear<std::vector<RecordRef<stAchieveCreate>>>(EVENT_FENRO_ACHIEVEMENT_CREATE);
	auto &finished = Hear<std::vector<RecordRef<stAchieveCreate>>>(EVENT_FENRO_ACHIEVEMENT_FINISH);
	SCMessage answer{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_CREATE};
	answer.scPlayerinfoAchievementCreate = CMD_PLAYERINFO_ACHIEVEMENT_CREATE_SC();
	server->Say(answer);
	answer.scPlayerinfoAchievementCreate->stCreate = {
		stAchieveCreate{.iArchieveID = 71}, stAchieveCreate{.iArchieveID = 72}};
	server->Say(answer);
	answer.scPlayerinfoAchievementCreate->iResult = 1;
	server->Say(answer);
	ASSERT_EQ(created.size(), 2u);
	EXPECT_EQ(created[1].size(), 2u);

	SCMessage push{.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_FINISH};
	push.scPlayerinfoAchievementFinish = CMD_PLAYERINFO_ACHIEVEMENT_FINISH_SC{{stAchieveCreate{}}};
	server->Say(push);
	EXPECT_EQ(finished.size(), 1u);
	EXPECT_EQ(Count(eP_MissionCompletedCount), 5);
}

TEST_F(People, AreAskedForByTheRightCommands)
{
	PlayerSystem::SendQueryPlayerInfoRequest("");
	PlayerSystem::SendRedNoticeRequest();
	PlayerSystem::SendTaskRequest();
	EXPECT_THAT(
		server->SentCommands(), ElementsAre(CMD_RED_NOTICE, CMD_MAIL_RED_NOTICE, CMD_QUERY_SIGNIN, CMD_DAY_TASK_REQ));
	SCMessage kinds{.iCmd = CMD_QUERY_RANKNUMBERICAL};
	kinds.scQueryRankNumberical = CMD_QUERY_RANKNUMBERICAL_SC();
	server->Say(kinds);
	EXPECT_THAT(server->Sent(), IsEmpty());
	kinds.scQueryRankNumberical->lstRankType = {curRankNumbericalInfo{.iRankType = 1003}};
	server->Say(kinds);
	EXPECT_EQ(server->Sent(CMD_RANK).csRankCommand->iRankType, 1003);
}
