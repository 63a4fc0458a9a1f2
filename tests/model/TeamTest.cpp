#include "model/SignedIn.h"

#include "config/FightTeamFactory.h"
#include "model/FightTeamSystem.h"
#include "model/PlayerChat.h"
#include "model/Property.h"
#include "model/TeamEvents.h"

using namespace GSProto;
using testing::ElementsAre;

class FightTeam : public SignedIn {
protected:
	static RecordRef<TeamMember> Member(const std::string &uuid, int right)
	{
		return TeamMember{.strUUID = uuid, .iMemberRight = right};
	}
	Ref<FightTeamSystem> team() { return OwnSystem<FightTeamSystem>(); }
};

TEST_F(FightTeam, IsLedByItsCaptains)
{
	server->Say({.iCmd = CMD_TEAM_GET_MEMBER_LIST,
		.scGetMemberList = CMD_TEAM_GET_MEMBER_LIST_SC{
			.stTeamMembetList = {Member("a", en_Right_Member), Member("b", en_Right_ViceCaptain),
				Member("c", en_Right_Captain), Member("d", en_Right_Elder), Member("e", en_Right_Captain)}}});
	std::string order;
	for (const auto &member : team()->mTeamMember)
		order += member->strUUID;
	EXPECT_EQ(order, "cebad") << "the rest stay as they came";
	EXPECT_EQ(team()->ViceCapNum(), 1);

	auto &lines = Hear<EventArgs_ChatAdd>(EVENT_UI_CHAT_ADD);
	server->Say({.iCmd = CMD_TEAM_CHAT_NOTICE,
		.scTeamChatNotice =
			CMD_TEAM_CHAT_NOTICE_SC{.iChatChannel = 1, .strChatSend = "Hello", .strSendUserUUID = "b"}});
	ASSERT_EQ(lines.size(), 1u);
	EXPECT_EQ(lines[0].data.memberRight, en_Right_ViceCaptain);
	server->Say({.iCmd = CMD_TEAM_MSG_NOTICE,
		.scTeamMsgNotice = CMD_TEAM_MSG_NOTICE_SC{.iType = 4, .strPlayerUUID = "b", .bDirector = true}});
	ASSERT_EQ(lines.size(), 2u);
	EXPECT_EQ(lines[1].data.memberRight, 0) << "the team itself says who wants to lead it";
}

TEST_F(FightTeam, ThePlayerJoinsOneAndLeavesIt)
{
	auto &changes = Hear<EventArgs_CreatTeam>(EVENT_UI_CREATE_FIGHTTEAM);
	const RecordRef<PlayInfoData> profile = OwnProfile();
	for (const char *name : {"Bees", "Wasps"})
		server->Say({.iCmd = CMD_TEAM_JOIN_TEAM_NOTICE,
			.scJoinFightTeamNotice = CMD_TEAM_JOIN_TEAM_NOTICE_SC{.strTeamUUID = name, .strTeamName = name}});
	EXPECT_EQ(profile->mFightTeam, "Bees") << "one at a time";
	EXPECT_EQ(changes.size(), 1u);
	server->Say({.iCmd = CMD_QUIT_TEAM, .scQuitTeam = CMD_QUIT_TEAM_SC{.iResult = 1}});
	EXPECT_EQ(profile->mFightTeam, "Bees") << "refused";
	server->Say({.iCmd = CMD_QUIT_TEAM, .scQuitTeam = CMD_QUIT_TEAM_SC{}});
	EXPECT_EQ(profile->mFightTeamUUID, "");
}

TEST_F(FightTeam, GathersGoldForItsNextLevel)
{
	for (auto [level, cost] : {std::pair(1, 100), {2, 0}, {3, 300}})
		Add<QVGame::TeamGroup>({.mFightTeamLevel = level, .mUpCost = cost});
	Load();
	EXPECT_EQ(FightTeamFactory::GetInstance().curUpFightTeamGold(1, 500), 500);
	EXPECT_EQ(FightTeamFactory::GetInstance().curUpFightTeamGold(4, 500), 400);
}

TEST(PropertyTest, ATakenOverValueNeverReplacesOne)
{
	Property own, other;
	own.SetIntProperty(5, 7);
	other.SetIntProperty(5, 8);
	other.SetStringProperty(1, "new");
	own.UnionProperty(other);
	EXPECT_EQ(own.GetIntProperty(5, -1), 7);
	EXPECT_EQ(own.GetIntOldProperty(5, -1), -1);
	EXPECT_EQ(own.GetStringProperty(1, ""), "new");
}
