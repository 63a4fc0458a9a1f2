#include "model/SignedIn.h"

#include "model/PlayerChat.h"
#include "model/PlayerSystem.h"
#include "records/gs_social.h"
#include "records/gs_team.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

using namespace GSProto;
using testing::IsEmpty;
using testing::SizeIs;

class Chat : public SignedIn {
protected:
	void SetUp() override
	{
		SignedIn::SetUp();
		OwnProfile()->mUUID = "me";
	}
	void SayInTeam(const std::string &who, const std::string &text, int channel = enChatTab_FightTeam)
	{
		SCMessage message{.iCmd = CMD_TEAM_CHAT_NOTICE};
		message.scTeamChatNotice = CMD_TEAM_CHAT_NOTICE_SC{channel, text, who};
		server->Say(message);
	}
	void SayToMe(const std::string &who, const std::string &text)
	{
		SCMessage message{.iCmd = CMD_CHAT};
		message.scChat = CMD_CHAT_SC{.strContent = text, .strSendUserUUID = who};
		server->Say(message);
	}
	PlayerChat &chat() { return *OwnSystem<PlayerChat>(); }
};

TEST_F(Chat, KeepsTheNewestLines)
{
	for (int i = 0; i <= PlayerChat::MostLines; i++)
		SayInTeam(i % 2 ? "me" : "you", std::to_string(i));
	ASSERT_THAT(chat().mFightChatItemData, SizeIs(PlayerChat::MostLines));
	EXPECT_EQ(chat().mFightChatItemData[0].strChatItemContext, "1");
	EXPECT_TRUE(chat().mFightChatItemData[0].isSelf);
	EXPECT_EQ(chat().mFightChatItemData[1].strUUID, "you");

	auto &told = Hear<EventArgs_ChatAdd>(EVENT_UI_CHAT_ADD);
	chat().bChatRed = false;
	SayInTeam("you", "elsewhere", enChatTab_System);
	EXPECT_FALSE(chat().bChatRed);
	ASSERT_THAT(told, SizeIs(1));
	EXPECT_EQ(told[0].enChatChannelType, enChatTab_System);
}

TEST_F(Chat, ConversationsAreWithOneOther)
{
	SayToMe("me", "mine");
	EXPECT_THAT(chat().mFightFriendItemDic, IsEmpty());
	SayToMe("you", "hello");
	chat().mFightFriendItemDic["you"].bIsRead = true;
	SayToMe("you", "again");
	EXPECT_THAT(chat().mFightFriendItemDic["you"].chatItemList, SizeIs(2));
	EXPECT_FALSE(chat().mFightFriendItemDic["you"].bIsRead);
	for (int i = 0; i < PlayerChat::MostLines; i++)
		chat().AddOwnLine("you", {});
	EXPECT_THAT(chat().mFightFriendItemDic["you"].chatItemList, SizeIs(PlayerChat::MostLines));
}

TEST_F(Chat, AnInvitationPopsUpOnlyWhereItDoesNotDisturb)
{
	SCMessage message{.iCmd = CMD_NOTIFY_FRIEND_INVIATE};
	message.scNotifyFriendInvate = CMD_NOTIFY_FRIEND_INVIATE_SC{.iRoomID = 1};
	for (const auto &[window, popsUp] : {std::pair(enFuncName_FenroTask, false), {enFuncName_Mail, true}}) {
		UIRootCacheManager::DoPush({window, NewObject("window")}, false);
		server->Say(message);
		EXPECT_EQ(bool(chat().mNotifyFriendInvatateData), popsUp) << window;
	}
}

TEST_F(Chat, FollowersComeInPages)
{
	SCMessage message{.iCmd = CMD_QUERY_FOLLOW};
	message.scFollowInfo = CMD_QUERY_FOLLOW_SC{.iCurBeginPage = 3};
	for (int i = 0; i < 10; i++)
		message.scFollowInfo->szList.emplace_back(
			RelationUnit{.accountSegmentInfo = AccountSegment(), .iState = 1, .strUUID = std::to_string(i)});
	server->Say(message);
	const auto players = OwnSystem<PlayerSystem>();
	EXPECT_EQ(players->GetMaxPage(4), 3);
	const auto page = players->GetFansListByCurrentPage(5, 4);
	ASSERT_THAT(page, SizeIs(2));
	EXPECT_EQ(page[0]->mUUID, "8");
	EXPECT_THAT(players->GetFansListByCurrentPage(9, 4), IsEmpty());
	EXPECT_EQ(players->GetOtherPlayerState("7"), 1);
	EXPECT_EQ(players->GetOtherPlayerState("x"), 0);
}
