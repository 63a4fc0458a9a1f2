#pragma once

#include "engine/DateTime.h"
#include "engine/Record.h"
#include "model/Entity.h"

#include <map>
#include <string>
#include <vector>

namespace GSProto {
struct CMD_NOTIFY_FRIEND_INVIATE_SC;
struct TeamRoomList;
}

// The chat in which a line was written.
enum enChatTab { enChatTab_NULL, enChatTab_FightTeam, enChatTab_System, enChatTab_Room, enChatTab_Friend };

// One line of a chat.
struct ChatItemData {
	std::string strChatItemContext;
	bool isSelf = true; // the player has written it
	int HeadPortrait = 0;
	std::string strName;
	std::string strUUID; // the writer's id; empty for the player's own lines
	DateTime iTime;      // local time
	bool isSysteMessage = false;
	int memberRight = 0; // of the writer in the player's team: GSProto::TeamMemberRight
	std::string strUrl;  // what a click on the line opens
};

// The chat with one other player.
struct FriendChatData {
	std::vector<ChatItemData> chatItemList;
	bool bIsRead = false;
};

// What EVENT_UI_CHAT_ADD carries.
struct EventArgs_ChatAdd {
	ChatItemData data;
	int enChatChannelType = 0; // enChatTab
};
// What EVENT_UI_CHAT_RED carries.
struct EventArgs_ChatRed {
	bool bIsAddRedNum = false;
};

// The red dots on the lists of players.
struct RedTips {
	bool bNoticeFollow = false;
	bool bNoticeFollower = false;
	bool bNoticeRival = false;
};

// The chats and invitations that the player receives. Only the newest lines are kept, in memory.
class PlayerChat : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	static constexpr int MostLines = 50;
	std::vector<ChatItemData> mFightChatItemData; // oldest first
	std::vector<ChatItemData> mSystemItemData;
	std::vector<ChatItemData> mRoomChatItemData;
	std::map<std::string, FriendChatData> mFightFriendItemDic; // by the other player's id
	std::vector<RecordRef<GSProto::TeamRoomList>> mRoomInviteNoticeList;
	RecordRef<GSProto::CMD_NOTIFY_FRIEND_INVIATE_SC> mNotifyFriendInvatateData; // the invitation, until it is answered
	RedTips mRedTips;
	bool bChatRed = false; // whether there is something unread
	bool bSystemRed = false;

	// Called when the player looks at the lines of a tab; for private chats, at those with the player strUUID.
	void MarkRead(enChatTab where, const std::string &strUUID);
	// Adds a line that the player has sent to another player.
	void AddOwnLine(const std::string &strUUID, const ChatItemData &line);
	// Returns the chat with another player; null when there is none.
	const std::vector<ChatItemData> *GetChatItemDataList(const std::string &strUUID) const;
	void ReMoveFriendChatInfo(const std::string &strUUID) { mFightFriendItemDic.erase(strUUID); }

private:
	void OnRecvPackage(const GSProto::SCMessage &message);
	void OnTeamLine(const GSProto::SCMessage &message);
	void OnTeamNotice(const GSProto::SCMessage &message);
	void OnTeamHistory(const GSProto::SCMessage &message);
	void OnRoomLine(const GSProto::SCMessage &message);
	void OnPrivateLine(const GSProto::SCMessage &message);
	void OnSystemMessage(const GSProto::SCMessage &message);
	void OnRoomInvitation(const GSProto::SCMessage &message);
	void OnFriendInvitation(const GSProto::SCMessage &message);
	void OnRedNotice(const GSProto::SCMessage &message);
};
