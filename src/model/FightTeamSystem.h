#pragma once

#include "engine/Record.h"
#include "model/Entity.h"

#include <string>
#include <vector>

struct ServerAnswer;
namespace GSProto {
struct CMD_CREATE_TEAM_SC;
struct CMD_GET_PLAYERRECORD_SC;
struct CMD_OPEN_TEAMBOSS_SC;
struct CMD_TEAM_APPLY_RED_SC;
struct CMD_TEAM_FIGHTTEAM_ROOMLIST_SC;
struct CMD_TEAM_GET_APPLY_LIST_SC;
struct CMD_TEAM_GET_GROUPLIST_SC;
struct CMD_TEAM_GET_MEMBER_LIST_SC;
struct CMD_TEAM_GET_PLAYER_TEAM_INFO_SC;
struct CMD_TEAM_GET_TEAMINFO_SC;
struct CMD_TEAM_JOIN_TEAM_NOTICE_SC;
struct CMD_TEAM_LOGIN_SC;
struct CMD_TEAM_NOTIFY_GROUP_INVITE_SC;
struct CMD_TEAM_QUEUE_UUID_SC;
struct CMD_TEAM_SEARCH_SC;
struct stGift;
struct TeamApplyInfo;
struct TeamGroup;
struct TeamMember;
}

// The player's part in a fight team: its members, applicants and gifts. Teams belong to the battle modes. What the
// server sends about them is stored here, and passed on as the events of TeamEvents.h.
class FightTeamSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	static void SendDealWithApplyRequest(
		const std::string &strTeamUUID, const std::string &strPlayerUUID, bool isAccept);
	// Asks for the best heroes of these players.
	static void SendFightTeamSpecTankListRequest(const std::vector<std::string> &strUserUUIDList);
	// Requests for gifts: the record of what was given and taken, giving some, and taking the gift of one player.
	static void SendPlayerRecordRequest();
	static void SendPlayerGiftSendRequest(const std::vector<RecordRef<GSProto::stGift>> &giftList);
	static void SendPlayerGiftRecvRequest(const std::string &strUUID);

	int ViceCapNum() const;
	int RightOf(const std::string &strUUID) const; // GSProto::TeamMemberRight; 0 for somebody outside the team

	RecordRef<GSProto::CMD_TEAM_GET_PLAYER_TEAM_INFO_SC> mPlayerTeamInfo;
	RecordRef<GSProto::CMD_TEAM_GET_TEAMINFO_SC> mOtherTeamInfo; // the team that was looked at last
	RecordRef<GSProto::CMD_TEAM_NOTIFY_GROUP_INVITE_SC> mNotifyFTGroupInvatateData;
	std::vector<RecordRef<GSProto::TeamGroup>> mTeamGroup;
	std::vector<RecordRef<GSProto::TeamMember>> mTeamMember; // captains first, then their deputies
	std::vector<RecordRef<GSProto::TeamApplyInfo>> mTeamApply;
	RecordRef<GSProto::CMD_GET_PLAYERRECORD_SC> mGiftPlayerRecord;
	bool bIsApplyRed = false; // whether somebody wants to join
	int iSendGiftCount = 0;

private:
	static const ServerAnswer answers[];

	void OnPlayerSystemRecvPackage(const GSProto::SCMessage &message);
	void OnCreated(const GSProto::CMD_CREATE_TEAM_SC &answer);
	void OnQuit(const GSProto::SCMessage &message);
	void OnGroups(const GSProto::CMD_TEAM_GET_GROUPLIST_SC &answer);
	void OnGroupInvitation(const GSProto::SCMessage &message);
	void OnFound(const GSProto::CMD_TEAM_SEARCH_SC &answer);
	void OnOwnTeam(const GSProto::SCMessage &message);
	void OnOtherTeam(const GSProto::SCMessage &message);
	void OnMembers(const GSProto::CMD_TEAM_GET_MEMBER_LIST_SC &answer);
	void OnApplicants(const GSProto::CMD_TEAM_GET_APPLY_LIST_SC &answer);
	void OnJoined(const GSProto::CMD_TEAM_JOIN_TEAM_NOTICE_SC &answer);
	void OnApplicantNews(const GSProto::SCMessage &message);
	void OnTeamLogin(const GSProto::CMD_TEAM_LOGIN_SC &answer);
	void OnTeamOf(const GSProto::SCMessage &message);
	void OnRooms(const GSProto::CMD_TEAM_FIGHTTEAM_ROOMLIST_SC &answer);
	void OnBossOpened(const GSProto::SCMessage &message);
	void OnGiftRecord(const GSProto::SCMessage &message);
};
