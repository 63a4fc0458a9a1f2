#include "model/PlayerChat.h"

#include "config/FightTeamFactory.h"
#include "config/SegmentManager.h"
#include "config/TextOf.h"
#include "core/LocalConstKey.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "model/FightTeamSystem.h"
#include "model/ServerAnswers.h"
#include "records/gs_progress.h"
#include "records/gs_social.h"
#include "records/gs_team.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>

using namespace GSProto;

namespace {
constexpr int teamItself = 10000; // the portrait of the team itself
constexpr int notHeard = 61577;   // the text that the other player is away

// Returns a new line of somebody, who may be the player himself.
ChatItemData LineOf(const std::string &uuid, const std::string &name, int portrait, const std::string &text)
{
	ChatItemData line{.strChatItemContext = text, .HeadPortrait = portrait, .strName = name, .iTime = DateTime::Now()};
	line.isSelf = uuid == OwnProfile()->mUUID;
	if (!line.isSelf)
		line.strUUID = uuid;
	return line;
}

bool IsFromSystem(const ChatItemData &line)
{
	return line.strChatItemContext.find("System_") != std::string::npos;
}

void AddLine(std::vector<ChatItemData> &lines, const ChatItemData &line)
{
	if (lines.size() >= PlayerChat::MostLines)
		lines.erase(lines.begin());
	lines.push_back(line);
}

void TellUnread(bool isNew = true)
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_UI_CHAT_RED, EventArgs_ChatRed{isNew});
}

void TellLine(const ChatItemData &line, int tab)
{
	GlobalEventManager::GetInstance().SetEvent(EVENT_UI_CHAT_ADD, EventArgs_ChatAdd{line, tab});
}

int RightOf(const std::string &uuid)
{
	const Ref<FightTeamSystem> team = OwnSystem<FightTeamSystem>();
	return team ? team->RightOf(uuid) : 0;
}

// Returns the key of the time when the player last looked at the team's chat.
std::string LastViewNote()
{
	return Preferences::GetText(LocalConstKey::UserUUID) + LocalConstKey::LastViewChatTime;
}

std::string SystemText(const CMD_SYSTEMMESSAGE_NOTICE_SC &notice)
{
	switch (notice.SystemMessageType) {
	case 1:
		return Format(TextOf(enLanguage::KEY_SYSTEMNOTICE_DES2), notice.strUserName);
	case 2:
		return Format(TextOf(enLanguage::KEY_SYSTEMNOTICE_DES1), notice.strUserName);
	case 3:
		if (const auto &rank = SegmentManager::GetInstance().GetSegmentItem(notice.iSysMsgData))
			return Format(TextOf(enLanguage::KEY_SYSTEMNOTICE_DES4), TextOf(rank->mName));
		return "";
	case 4:
		if (const auto &rank = TeamSegmentManager::GetInstance().GetSegmentItem(notice.iSysMsgData))
			return Format(
				TextOf(enLanguage::KEY_SYSTEMNOTICE_DES3), TextOf(rank->mName) + " " + TextOf(rank->mNameDes));
		return "";
	default:
		return "";
	}
}

// Returns whether an invitation may pop up over a screen.
bool AllowsInvitation(enFuncName screen)
{
	constexpr enFuncName allowed[] = {enFuncName_Segment, enFuncName_TeamSegment, enFuncName_CreateGame,
		enFuncName_CreateBattle, enFuncName_Welfare, enFuncName_MyTank, enFuncName_AccountSwitch,
		enFuncName_FightModSelect, enFuncName_MessageBox, enFuncName_ShowRole, enFuncName_PlayerInfo,
		enFuncName_SampleTips, enFuncName_FansDetail, enFuncName_Ammunition, enFuncName_Language, enFuncName_Matches,
		enFuncName_SeasonSettlement, enFuncName_RankingList, enFuncName_BuyTank, enFuncName_TankShop,
		enFuncName_FightTeamOrder, enFuncName_BuyTankMessage, enFuncName_ShareMessage, enFuncName_PlayerShare,
		enFuncName_FightTeamFlag, enFuncName_FightTeam, enFuncName_FightTeamInfoChange, enFuncName_Mail,
		enFuncName_RewardsShow, enFuncName_SkillGuide, enFuncName_Chat, enFuncName_FightTeamDetail,
		enFuncName_FightTeamInvitationList, enFuncName_Help, enFuncName_Championship, enFuncName_ChampionshipDetail};
	return std::ranges::count(allowed, screen) > 0;
}
}

bool PlayerChat::Create(Entity &master, const Value &createCtx)
{
	Listen(Bind<&PlayerChat::OnRecvPackage>(this));
	return EntitySubSystem::Create(master, createCtx);
}

void PlayerChat::OnRecvPackage(const SCMessage &message)
{
	static constexpr ServerAnswer answers[] = {
		{CMD_TEAM_CHAT_NOTICE, ToSystem<&PlayerChat::OnTeamLine>},
		{CMD_TEAM_MSG_NOTICE, ToSystem<&PlayerChat::OnTeamNotice>},
		{CMD_TEAM_CHATHISTORY_QUEUE, ToSystem<&PlayerChat::OnTeamHistory>},
		{CMD_ROOM_CHAT_NOTICE, ToSystem<&PlayerChat::OnRoomLine>},
		{CMD_CHAT, ToSystem<&PlayerChat::OnPrivateLine>},
		{CMD_SYSTEMMESSAGE_NOTICE, ToSystem<&PlayerChat::OnSystemMessage>},
		{CMD_TEAM_FIGHTTEAM_INVITE_NOTICE, ToSystem<&PlayerChat::OnRoomInvitation>},
		{CMD_NOTIFY_FRIEND_INVIATE, ToSystem<&PlayerChat::OnFriendInvitation>},
		{CMD_RED_NOTICE, ToSystem<&PlayerChat::OnRedNotice>},
	};
	ServerAnswer::Hear(answers, message);
}

void PlayerChat::MarkRead(enChatTab where, const std::string &strUUID)
{
	bChatRed = false;
	if (where == enChatTab_FightTeam)
		Preferences::SetText(LastViewNote(), ToText(DateTime::Now().Ticks()));
	const auto conversation = mFightFriendItemDic.find(strUUID);
	if (where == enChatTab_Friend && conversation != mFightFriendItemDic.end())
		conversation->second.bIsRead = true;
}

void PlayerChat::AddOwnLine(const std::string &strUUID, const ChatItemData &line)
{
	const auto [conversation, isNew] = mFightFriendItemDic.try_emplace(strUUID);
	if (isNew)
		conversation->second.bIsRead = true;
	AddLine(conversation->second.chatItemList, line);
}

const std::vector<ChatItemData> *PlayerChat::GetChatItemDataList(const std::string &strUUID) const
{
	const auto conversation = mFightFriendItemDic.find(strUUID);
	return conversation == mFightFriendItemDic.end() ? nullptr : &conversation->second.chatItemList;
}

void PlayerChat::OnTeamLine(const SCMessage &message)
{
	const CMD_TEAM_CHAT_NOTICE_SC &said = *message.scTeamChatNotice;
	ChatItemData line = LineOf(said.strSendUserUUID, said.iSendName, said.iSendHeadID, said.strChatSend);
	line.isSysteMessage = IsFromSystem(line);
	line.memberRight = RightOf(said.strSendUserUUID);
	if (said.iChatChannel == enChatTab_FightTeam) {
		AddLine(mFightChatItemData, line);
		bChatRed = true;
		TellUnread();
	}
	TellLine(line, said.iChatChannel);
}

void PlayerChat::OnTeamNotice(const SCMessage &message)
{
	const CMD_TEAM_MSG_NOTICE_SC &notice = *message.scTeamMsgNotice;
	ChatItemData line = LineOf(notice.strPlayerUUID, notice.strPlayerName, notice.iPlayerHead, "");
	line.memberRight = RightOf(notice.strPlayerUUID);
	switch (notice.iType) {
	case 1:
		line.strChatItemContext = TextOf(enLanguage::KEY_STR_1598);
		break;
	case 2:
		line.HeadPortrait = teamItself;
		line.strChatItemContext =
			Format(TextOf(enLanguage::KEY_SKINNAME_19), FightTeamFactory::GetJobNameByType(notice.iNewRight));
		break;
	case 3:
		line.strChatItemContext = TextOf(enLanguage::KEY_STR_1600);
		break;
	case 4:
		if (!notice.bDirector)
			return;
		line = {.strChatItemContext = Format(TextOf(enLanguage::KEY_CHAT_CHANGERIGHTDES), notice.strPlayerName,
					TextOf(enLanguage::KEY_CHAT_CHANGERIGHTCOMMAND)),
			.isSelf = false,
			.HeadPortrait = teamItself,
			.strName = TextOf(enLanguage::KEY_CHAT_FIGHTTEAMSECRET),
			.iTime = line.iTime};
		break;
	default:
		line = {.iTime = line.iTime};
		break;
	}
	line.isSysteMessage = true;
	AddLine(mFightChatItemData, line);
	bChatRed = true;
	TellUnread();
	TellLine(line, enChatTab_FightTeam);
}

void PlayerChat::OnTeamHistory(const SCMessage &message)
{
	const std::int64_t lastView = TryReadInt64(Preferences::GetText(LastViewNote())).value_or(0);
	mFightChatItemData.clear();
	bChatRed = false;
	for (const auto &said : message.scTeamChatHistoryQueue->szChatHistoryList) {
		ChatItemData line = LineOf(said->strSendUserUUID, said->iSendName, 0, said->strChatSend);
		line.iTime = DateTime::UnixStart().PlusSeconds(said->iSendTime).ToLocal();
		line.isSysteMessage = IsFromSystem(line);
		bChatRed |= line.iTime.Ticks() > lastView;
		mFightChatItemData.push_back(line);
	}
	TellUnread(bChatRed);
}

void PlayerChat::OnRoomLine(const SCMessage &message)
{
	const CMD_ROOM_CHAT_NOTICE_SC &said = *message.scRoomChatNotice;
	const ChatItemData line = LineOf(said.strSendUserUUID, said.iSendName, said.iSendHeadID, said.strChatSend);
	if (said.iChatChannel == enChatTab_Room)
		AddLine(mRoomChatItemData, line);
	TellLine(line, said.iChatChannel);
}

void PlayerChat::OnPrivateLine(const SCMessage &message)
{
	const CMD_CHAT_SC &said = *message.scChat;
	if (said.iResult == 1)
		return TellLine(
			{.strChatItemContext = TextOf(notHeard), .isSelf = false, .iTime = DateTime::Now(), .isSysteMessage = true},
			enChatTab_Friend);
	ChatItemData line = LineOf(said.strSendUserUUID, said.iSendName, said.iSendHeadID, said.strContent);
	if (line.isSelf)
		return; // the chat window has shown it already
	line.memberRight = RightOf(line.strUUID);
	FriendChatData &conversation = mFightFriendItemDic[line.strUUID];
	AddLine(conversation.chatItemList, line);
	conversation.bIsRead = false;
	TellUnread();
	TellLine(line, enChatTab_Friend);
}

void PlayerChat::OnSystemMessage(const SCMessage &message)
{
	const CMD_SYSTEMMESSAGE_NOTICE_SC &notice = *message.scSystemMessage;
	const bool isOfPlayer = notice.SystemMessageType == 1 || notice.SystemMessageType == 2;
	const ChatItemData line{
		.strChatItemContext = SystemText(notice), .strUrl = isOfPlayer ? "player#" + notice.strUserUUID : ""};
	AddLine(mSystemItemData, line);
	bSystemRed = true;
	TellUnread();
	TellLine(line, enChatTab_System);
}

void PlayerChat::OnRoomInvitation(const SCMessage &message)
{
	const int room = message.scTeamFightTeamInviteNotice->iRoomID;
	if (std::ranges::count(mRoomInviteNoticeList, room, [](const auto &known) { return known->iRoomID; }))
		return;
	bChatRed = true;
	TellUnread();
}

void PlayerChat::OnFriendInvitation(const SCMessage &message)
{
	if (!message.scNotifyFriendInvate || mNotifyFriendInvatateData)
		return;
	const std::optional<Func> top = UIRootCacheManager::GetInstance().Peek();
	if (top && !AllowsInvitation(top->mFunc))
		return LogWarning("该界面不弹出邀请"); // no invitation here
	mNotifyFriendInvatateData = message.scNotifyFriendInvate;
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_CMD_TEAMINVITATION);
}

void PlayerChat::OnRedNotice(const SCMessage &message)
{
	const CMD_RED_NOTICE_SC &notice = *message.scRedNotice;
	constexpr int all = 0, follow = 1, follower = 2, rival = 4;
	const int type = notice.iUpdateType;
	if (type == all || type == follow)
		mRedTips.bNoticeFollow = notice.bNoticeFollow;
	if (type == all || type == follower)
		mRedTips.bNoticeFollower = notice.bNoticeFollower;
	if (type == all || type == rival)
		mRedTips.bNoticeRival = notice.bNoticeRival;
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_REDNOTICE);
}
