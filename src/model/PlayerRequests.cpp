// The part of PlayerSystem that sends requests to the server.

#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/PlayerChat.h"
#include "model/PlayerSystem.h"
#include "net/Request.h"
#include "records/gs_board.h"
#include "records/gs_championship.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"
#include "records/gs_social.h"
#include "records/gs_team.h"
#include "windows/UINetTipsSgl.h"

using namespace GSProto;

namespace {
// Sends a request, and shows the player that the game waits for the answer.
template <class Body>
void Ask(int command, RecordRef<Body> CSMessage::*place, Body body)
{
	SendRequest(command, place, std::move(body));
	UINetTipsSgl::Show();
}

void SendSignedIn(int command)
{
	if (OwnPlayer::Get())
		SendRequest(command);
}
}

void PlayerSystem::SendQueryPlayerInfoRequest(const std::string &strUUID)
{
	if (strUUID.empty())
		return;
	Note(&PlayerSystem::mAskedProfiles, strUUID);
	Ask(CMD_QUERY_PLAYERINFO, &CSMessage::csPlayerInfo, {.strUUID = strUUID});
}

void PlayerSystem::SendChangePlayerInfoRequest(
	int iHeadID, const std::string &strName, int iAge, int iSex, const std::string &strSignContext)
{
	SendRequest(CMD_CHG_PLAYERINFO, &CSMessage::csChgPlayerInfo,
		{.iHeadId = iHeadID, .strName = strName, .iAge = iAge, .iSex = iSex, .strSignature = strSignContext});
}

void PlayerSystem::SendQueryAchievementRequest(const std::string &strPlayerUUID, int enType)
{
	Note(&PlayerSystem::mAskedAchievements, strPlayerUUID);
	Ask(CMD_PLAYERINFO_ACHIEVEMENT, &CSMessage::csPlayerInfoAchievement,
		{.strPlayerUUID = strPlayerUUID, .iAchievementItemType = enType});
}

void PlayerSystem::SendCreatAchievementRequest(const std::vector<RecordRef<stAchieveCreate>> &data, Deal rest)
{
	rest.request = {.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_CREATE,
		.csPlayerinfoAchievementCreate = CMD_PLAYERINFO_ACHIEVEMENT_CREATE_CS{.stCreate = data}};
	Ledger::Begin(rest);
}

void PlayerSystem::SendAchievementRewardRequest(int iAchievementID, Deal rest, bool isToken)
{
	rest.request = {.iCmd = CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE,
		.csPlayerInfoAchievementReceive =
			CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE_CS{.iAchievementID = iAchievementID, .bTokenChest = isToken}};
	Ledger::Begin(rest);
}

void PlayerSystem::SendAchievementRedRequest(int type)
{
	SendRequest(CMD_PLAYERINFO_ACHIEVEMENT_RED, &CSMessage::csPlayerInfoAchievementRed, {.iAchievementItemType = type});
}

void PlayerSystem::SendAchievementLoginRequest()
{
	SendRequest(CMD_PLAYERINFO_ACHIVEMENT_LOGIN, &CSMessage::csPlayerInfoAchivementLogin, {});
}

void PlayerSystem::SendTaskRequest()
{
	SendSignedIn(CMD_DAY_TASK_REQ);
}

void PlayerSystem::SendTaskRedRequest()
{
	SendSignedIn(CMD_DAY_TASK_REQ_RED);
}

void PlayerSystem::SendBuyDayTaskRequest(int type, int iTaskID, Deal rest)
{
	rest.request = {.iCmd = CMD_DAY_TASK_BUY, .csDayTaskBuy = CMD_DAY_TASK_BUY_CS{.iTaskID = iTaskID, .iType = type}};
	Ledger::Begin(rest);
}

void PlayerSystem::SendQuerySevenDayawardRequest()
{
	SendRequest(CMD_QUERY_SEVEN_DAYAWARD, &CSMessage::csQuerySevenDayAward, {.bIsClickQuery = false});
}

void PlayerSystem::SendReceiveSevenDayawardRequest(int IGetAwardDay, Deal rest)
{
	rest.request = {.iCmd = CMD_SEVEN_DAYAWARD_GETAWARD,
		.csSevenDayAwardGet = CMD_SEVEN_DAYAWARD_GETAWARD_CS{.iGetAwardDay = IGetAwardDay}};
	Ledger::Begin(rest);
}

void PlayerSystem::SendRedNoticeRequest()
{
	SendRequest(CMD_RED_NOTICE);
	SendRequest(CMD_MAIL_RED_NOTICE);
	SendRequest(CMD_QUERY_SIGNIN, &CSMessage::csQuerySignin, {.iFrom = 0});
}

void PlayerSystem::SendSaveInvitation(const std::string &strCode)
{
	Ask(CMD_SAVE_INVITATIONCODE, &CSMessage::csSaveInvitationCode, {.strCode = strCode});
}

void PlayerSystem::SendFollowRequest(const std::string &strUUID, bool bFocus)
{
	Ask(CMD_FOLLOW, &CSMessage::csFollow, {.bIsFollow = bFocus, .strUUID = strUUID});
}

void PlayerSystem::SendRankRequest(int enType, int iHeroID, int rankStatPeriodType)
{
	Ask(CMD_RANK, &CSMessage::csRankCommand,
		{.iRankType = enType, .iHeroId = iHeroID, .iRankStatPeriod = rankStatPeriodType});
}

void PlayerSystem::SendRankRewardRequest(int enType)
{
	SendRequest(CMD_QUERY_RANKNUMBERICAL_REWARD, &CSMessage::csQueryRanknumbericalReward, {.iRankType = enType});
}

void PlayerSystem::SendGetRankRewardRequest(int enType)
{
	SendRequest(CMD_RECEIVE_RANKNUMBERICAL_REWARD, &CSMessage::csReceiveRanknumbericalReward, {.iRankType = enType});
}

void PlayerSystem::SendQueryRankNumbericalRequest()
{
	SendRequest(CMD_QUERY_RANKNUMBERICAL);
	UINetTipsSgl::Show();
}

void PlayerSystem::SendBattleColumnRequest()
{
	SendRequest(CMD_QUERY_GAMERULE);
}

void PlayerSystem::SendInvitationRequest(int iRoomID, const std::string &strUUID)
{
	SendRequest(CMD_INVITE_FRIEND, &CSMessage::csInviteFriend, {.iRoomID = iRoomID, .strUUID = strUUID});
}

void PlayerSystem::SendAnswerInvitationRequest(
	int iRoomID, const std::string &strUUID, const std::string &strRoomOwnerUUID)
{
	SendRequest(CMD_ANSWER_FRIEND_INVIATE, &CSMessage::csAnswerFriendInvate,
		{.iRoomID = iRoomID, .strInviteFriendUID = strUUID, .strRoomOwnerUUID = strRoomOwnerUUID});
	if (const Ref<PlayerChat> chat = OwnSystem<PlayerChat>())
		chat->mNotifyFriendInvatateData = {}; // allows the next invitation
}

void PlayerSystem::SendChatRequest(const std::string &strUUID, const std::string &strContent)
{
	SendRequest(CMD_CHAT, &CSMessage::csChat, {.strRecvUUID = strUUID, .strContent = strContent});
}

void PlayerSystem::SendRoomChatSendRequest(
	int channelType, const std::string &strSend, const std::string &strUserUUID, int iRoomID)
{
	SendRequest(CMD_ROOM_CHAT_SEND, &CSMessage::csRoomChatSend,
		{.iChatChannel = channelType, .strChatSend = strSend, .strSendUserUUID = strUserUUID, .iRoomID = iRoomID});
}

void PlayerSystem::SendFihgtTeamInviteRequest(int channelType, int iLocDesID)
{
	SendRequest(CMD_TEAM_FIGHTTEAM_INVITE, &CSMessage::csTeamFightTeamInvite,
		{.iChatChannel = channelType, .iRoomTypeText = iLocDesID});
}

void PlayerSystem::SendActiveArchiveRequest(int iArchiveID, int iArchiveType, const std::vector<int> &lstTankUUID)
{
	SendRequest(CMD_ACTIVE_ARCHIVE, &CSMessage::csActiveArchive,
		{.iArchiveID = iArchiveID, .iArchiveType = iArchiveType, .lstTankUUID = lstTankUUID});
}

void PlayerSystem::SendQueryArenaList()
{
	SendRequest(CMD_QUERY_ARENA_LIST, &CSMessage::csArena, {});
}

void PlayerSystem::SendQueryArenaRecordList(bool isQueryRed)
{
	SendRequest(CMD_QUERY_BATTLE_HISTORY, &CSMessage::csQueryBattleHistory, {.iQueryRedState = isQueryRed});
}
