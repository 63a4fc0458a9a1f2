#include "model/FightTeamSystem.h"

#include "config/TextOf.h"
#include "model/PlayerChat.h"
#include "model/ServerAnswers.h"
#include "model/TeamEvents.h"
#include "net/Request.h"
#include "records/gs_hero.h"
#include "records/gs_social.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/enFuncName.h"

#include <algorithm>

using namespace GSProto;

namespace {
constexpr int HasApplied = 2436;
constexpr int ThanksForGold = 1836;

// Saves the player's team in his profile; empty texts for none.
void SetTeam(const std::string &uuid, const std::string &name, int right)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return;
	profile->mFightTeamUUID = uuid;
	profile->mFightTeam = name;
	profile->mFightMemberRight = right;
}

void OnJoinAsked(const SCMessage &message)
{
	if (!message.scReqJoinTeam || message.scReqJoinTeam->iResult != 0)
		return;
	SampleTipsSgl::Open(TextOf(HasApplied));
	Tell(EVENT_UI_SEND_REFRESH_FIGHTTEAMLIST, message.scReqJoinTeam);
}

void OnContributed(const SCMessage &message)
{
	if (message.scContributionTeam)
		SampleTipsSgl::OpenGoodNews(TextOf(ThanksForGold));
}

void OnTeamChanged(const SCMessage &)
{
	Tell(EVENT_UI_CREATE_FIGHTTEAM, EventArgs_CreatTeam());
}
}

const ServerAnswer FightTeamSystem::answers[] = {
	{CMD_GET_TEAMLIST, PassOn<EVENT_UI_REFRESH_FIGHTTEAMLIST, &SCMessage::scGetTeamList>, true},
	{CMD_CREATE_TEAM, BodyToSystem<&FightTeamSystem::OnCreated, &SCMessage::scCreateTeam>, true},
	{CMD_REQ_JOIN_TEAM, OnJoinAsked, true},
	{CMD_QUIT_TEAM, ToSystem<&FightTeamSystem::OnQuit>, true},
	{CMD_TEAM_CHANGE_RIGHT, TellOf<EVENT_TUVO_FIGHTTEAM_RIGHT_REFRESH>, true},
	{CMD_TEAM_GET_GROUPLIST, BodyToSystem<&FightTeamSystem::OnGroups, &SCMessage::scGetTeamGroupList>, true},
	{CMD_TEAM_NOTIFY_GROUP_INVITE, ToSystem<&FightTeamSystem::OnGroupInvitation>, true},
	{CMD_TEAM_GROUP_INVITE_ANSWER,
		PassOnSuccess<EVENT_UI_FIGHTTEAM_INVITATION_ANSWER, &SCMessage::scTeamGroupInviteAnswer>, true},
	{CMD_TEAM_SEARCH, BodyToSystem<&FightTeamSystem::OnFound, &SCMessage::scTeamsearch>, true},
	{CMD_TEAM_GET_PLAYER_TEAM_INFO, ToSystem<&FightTeamSystem::OnOwnTeam>, true},
	{CMD_TEAM_GET_TEAMINFO, ToSystem<&FightTeamSystem::OnOtherTeam>, true},
	{CMD_TEAM_GET_MEMBER_LIST, BodyToSystem<&FightTeamSystem::OnMembers, &SCMessage::scGetMemberList>, true},
	{CMD_TEAM_APPLY_PROCESS, nullptr, true},
	{CMD_TEAM_APPOINT_COMMANDER, nullptr, true},
	{CMD_QUIT_FORCE_TEAM, nullptr, true},
	{CMD_TEAM_EXPANDCAPACITY, nullptr, true},
	{CMD_TEAM_GET_APPLY_LIST, BodyToSystem<&FightTeamSystem::OnApplicants, &SCMessage::scGetApplyList>, true},
	{CMD_TEAM_GROUP_CHG, PassOn<EVENT_UI_REFRESH_FIGHTTEAM_GROUPCHANGE, &SCMessage::scGroupChange>, true},
	{CMD_TEAM_GET_INVITELIST, PassOn<EVENT_UI_REFRESH_FIGHTTEAM_INVITATIONLIST, &SCMessage::scGetGroupInviteList>,
		true},
	{CMD_TEAM_CHANGE_INFO, OnTeamChanged, true},
	{CMD_TEAM_JOIN_TEAM_NOTICE, BodyToSystem<&FightTeamSystem::OnJoined, &SCMessage::scJoinFightTeamNotice>, true},
	{CMD_TEAM_APPLY_RED, ToSystem<&FightTeamSystem::OnApplicantNews>, true},
	{CMD_TEAM_LOGIN, BodyToSystem<&FightTeamSystem::OnTeamLogin, &SCMessage::scTeamLogin>, true},
	{CMD_TEAM_QUEUE_UUID, ToSystem<&FightTeamSystem::OnTeamOf>, true},
	{CMD_TEAM_HONOR_QUEUE, PassOn<EVENT_UI_FIGHTTEAM_HONOR_QUEUE, &SCMessage::scTeamHonorQueue>, true},
	{CMD_CONTRIBUTION_TEAM, OnContributed, true},
	{CMD_TEAM_FIGHTTEAM_ROOMLIST, BodyToSystem<&FightTeamSystem::OnRooms, &SCMessage::scTeamRoomList>, true},
	{CMD_OPEN_TEAMBOSS, ToSystem<&FightTeamSystem::OnBossOpened>, true},
	{CMD_RANK_TEAM, PassOnSuccess<EVENT_TUVO_FIGHTTEAM_BOSSDEMAGE_RANK_REFRESH, &SCMessage::scRankTeam>, true},
	{CMD_SEND_MAGICGIFT, PassOnSuccess<EVENT_TUVO_FIGHTTEAM_GIFTSEND, &SCMessage::scSendMagicgift>, true},
	{CMD_RECV_MAGICGIFT, PassOnSuccess<EVENT_TUVO_FIGHTTEAM_GIFTRECV, &SCMessage::scRecvMagicgift>, true},
	{CMD_GET_PLAYERRECORD, ToSystem<&FightTeamSystem::OnGiftRecord>, true},
	{CMD_GET_SPEC_TANK, PassOn<EVENT_TUVO_SPEC_TANK, &SCMessage::scGetSpecTank>, true},
};

bool FightTeamSystem::Create(Entity &master, const Value &createCtx)
{
	Listen(Bind<&FightTeamSystem::OnPlayerSystemRecvPackage>(this));
	return EntitySubSystem::Create(master, createCtx);
}

void FightTeamSystem::OnPlayerSystemRecvPackage(const SCMessage &message)
{
	ServerAnswer::Hear(answers, message);
}

void FightTeamSystem::SendDealWithApplyRequest(
	const std::string &strTeamUUID, const std::string &strPlayerUUID, bool isAccept)
{
	SendRequest(CMD_TEAM_APPLY_PROCESS, &CSMessage::csApplyProcess,
		{.strTeamUUID = strTeamUUID,
			.strPlayerUUID = strPlayerUUID,
			.iOpType = isAccept ? en_TeamApplyOpType_Access : en_TeamApplyOpType_Reject});
	UINetTipsSgl::Show();
}

void FightTeamSystem::SendFightTeamSpecTankListRequest(const std::vector<std::string> &strUserUUIDList)
{
	SendRequest(CMD_GET_SPEC_TANK, &CSMessage::csGetSpecTank, {.lstUserID = strUserUUIDList});
	UINetTipsSgl::Show();
}

void FightTeamSystem::SendPlayerRecordRequest()
{
	SendRequest(CMD_GET_PLAYERRECORD, &CSMessage::csGetPlayerrecord, {});
	UINetTipsSgl::Show();
}

void FightTeamSystem::SendPlayerGiftSendRequest(const std::vector<RecordRef<stGift>> &giftList)
{
	SendRequest(CMD_SEND_MAGICGIFT, &CSMessage::csSendMagicgift, {.lstPlayerGift = giftList});
	UINetTipsSgl::Show();
}

void FightTeamSystem::SendPlayerGiftRecvRequest(const std::string &strUUID)
{
	SendRequest(CMD_RECV_MAGICGIFT, &CSMessage::csRecvMagicgift, {.strUUID = strUUID});
	UINetTipsSgl::Show();
}

int FightTeamSystem::ViceCapNum() const
{
	return std::ranges::count(
		mTeamMember, en_Right_ViceCaptain, [](const auto &member) { return member->iMemberRight; });
}

int FightTeamSystem::RightOf(const std::string &strUUID) const
{
	const auto member = std::ranges::find(mTeamMember, strUUID, [](const auto &member) { return member->strUUID; });
	return member == mTeamMember.end() ? 0 : (*member)->iMemberRight;
}

void FightTeamSystem::OnCreated(const CMD_CREATE_TEAM_SC &answer)
{
	if (answer.iResult != 0 || !answer.stTeamInfo || !OwnProfile())
		return;
	SetTeam(answer.stTeamInfo->strTeamUUID, answer.stTeamInfo->strTeamName, en_Right_Captain);
	Tell(EVENT_UI_CREATE_FIGHTTEAM, EventArgs_CreatTeam{true, answer.stTeamInfo});
}

void FightTeamSystem::OnQuit(const SCMessage &message)
{
	if (!message.scQuitTeam || message.scQuitTeam->iResult != 0)
		return;
	SetTeam("", "", en_Right_Member);
	if (const Ref<PlayerChat> chat = OwnSystem<PlayerChat>())
		chat->mFightChatItemData.clear();
	Tell(EVENT_UI_QUIT_FIGHTTEAM);
}

void FightTeamSystem::OnGroups(const CMD_TEAM_GET_GROUPLIST_SC &answer)
{
	mTeamGroup = answer.stTeamGroup;
	Tell(EVENT_UI_REFRESH_FIGHTTEAM_GROUPLIST);
}

void FightTeamSystem::OnGroupInvitation(const SCMessage &message)
{
	const std::optional<Func> top = UIRootCacheManager::GetInstance().Peek();
	for (enFuncName busy :
		{enFuncName_ChampionshipOnBattle, enFuncName_WaitVS, enFuncName_ZoneSetting, enFuncName_OnBattle})
		if (top && top->mFunc == busy)
			return;
	if (!message.scTeamNotifyGroupInvite)
		return;
	mNotifyFTGroupInvatateData = message.scTeamNotifyGroupInvite;
	Tell(EVENT_UI_NOTICE_TEAMINVITATION);
}

void FightTeamSystem::OnFound(const CMD_TEAM_SEARCH_SC &answer)
{
	EventArgs_FightTeamSearch found{answer.lstTeamInfo};
	if (found.data.empty() && answer.szTeamInfo)
		found.data.push_back(answer.szTeamInfo);
	Tell(EVENT_UI_SEARCH_FIGHTTEAM, found);
}

void FightTeamSystem::OnOwnTeam(const SCMessage &message)
{
	if (!message.scReqPlayerTeamInfo)
		return;
	mPlayerTeamInfo = message.scReqPlayerTeamInfo;
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		profile->mFightMemberRight = mPlayerTeamInfo->iSelfRight;
	Tell(EVENT_UI_REFRESH_FIGHTTEAM_DETAIL);
	Tell(EVENT_TUVO_FIGHTTEAM_BOSS_REFRESH, {});
}

void FightTeamSystem::OnOtherTeam(const SCMessage &message)
{
	if (!message.scGetTeamInfo)
		return;
	mOtherTeamInfo = message.scGetTeamInfo;
	Tell(EVENT_UI_REFRESH_FIGHTTEAM_DETAIL);
}

void FightTeamSystem::OnMembers(const CMD_TEAM_GET_MEMBER_LIST_SC &answer)
{
	mTeamMember = answer.stTeamMembetList;
	std::ranges::stable_sort(mTeamMember, {}, [](const auto &member) {
		return std::clamp<int>(member->iMemberRight, en_Right_Captain, en_Right_Elder); // the rest as they came
	});
	Tell(EVENT_UI_REFRESH_FIGHTTEAM_MEMBERLIST);
}

void FightTeamSystem::OnApplicants(const CMD_TEAM_GET_APPLY_LIST_SC &answer)
{
	mTeamApply = answer.stApplyList;
	Tell(EVENT_UI_REFRESH_FIGHTTEAM_APPLYLIST);
}

void FightTeamSystem::OnJoined(const CMD_TEAM_JOIN_TEAM_NOTICE_SC &answer)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile || !profile->mFightTeamUUID.empty())
		return;
	SetTeam(answer.strTeamUUID, answer.strTeamName, en_Right_Member);
	Tell(EVENT_UI_CREATE_FIGHTTEAM, EventArgs_CreatTeam{true});
}

void FightTeamSystem::OnApplicantNews(const SCMessage &message)
{
	if (!message.scApplyRed)
		return;
	bIsApplyRed = message.scApplyRed->bIsRed;
	Tell(EVENT_UI_REFRESH_FIGHTTEAM_APPLYREDPOINT, EventArgs_FightTeamApplyRed{message.scApplyRed});
}

void FightTeamSystem::OnTeamLogin(const CMD_TEAM_LOGIN_SC &answer)
{
	SetTeam(answer.strTeamUUID, answer.strTeamName, answer.iRight);
}

// The answer may be for the player himself, or for somebody whose profile he looks at.
void FightTeamSystem::OnTeamOf(const SCMessage &message)
{
	const RecordRef<CMD_TEAM_QUEUE_UUID_SC> &answer = message.scTeamQueueUUID;
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!answer || !profile)
		return;
	if (answer->strReqUUID == profile->mUUID) {
		const bool hasTeam = answer->iResult == 0;
		SetTeam(hasTeam ? answer->strFightTeamUUID : "", hasTeam ? answer->strFightTeamName : "",
			profile->mFightMemberRight);
	}
	Tell(EVENT_UI_FIGHTTEAM_UUID_QUEUE, EventArgs_FightTeamQUEUEUUID{answer});
}

void FightTeamSystem::OnRooms(const CMD_TEAM_FIGHTTEAM_ROOMLIST_SC &answer)
{
	if (answer.iResult != 0)
		return;
	if (const Ref<PlayerChat> chat = OwnSystem<PlayerChat>())
		chat->mRoomInviteNoticeList = answer.szTeamRoomList;
	Tell(EVENT_FIGHTTEAM_ROOM_INVITE);
}

void FightTeamSystem::OnBossOpened(const SCMessage &message)
{
	const RecordRef<CMD_OPEN_TEAMBOSS_SC> &answer = message.scOpenTeamboss;
	if (!answer || answer->iResult != 0)
		return;
	if (mPlayerTeamInfo) {
		auto &bosses = mPlayerTeamInfo->lstBossInfo;
		const auto boss = std::ranges::find(bosses, answer->iPVEID, [](const auto &boss) { return boss->iPVEID; });
		if (boss != bosses.end())
			(*boss)->bEnable = true;
	}
	Tell(EVENT_TUVO_FIGHTTEAM_BOSS_REFRESH, answer);
}

void FightTeamSystem::OnGiftRecord(const SCMessage &message)
{
	if (!message.scGetPlayerrecord)
		return;
	mGiftPlayerRecord = message.scGetPlayerrecord;
	iSendGiftCount = mGiftPlayerRecord->lstPlayerRecordInfoSend.size();
	Tell(EVENT_TUVO_FIGHTTEAM_GIFTRECORD, mGiftPlayerRecord);
}
