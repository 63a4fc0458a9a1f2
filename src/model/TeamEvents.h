#pragma once

#include "engine/Record.h"
#include "records/gs_team.h"

// The arguments of the events that FightTeamSystem raises with the server's messages about fight teams. Events that are
// not listed carry the message itself.

// EVENT_UI_REFRESH_FIGHTTEAMLIST
struct EventArgs_FightTeamListInfo {
	RecordRef<GSProto::CMD_GET_TEAMLIST_SC> data;
};
// EVENT_UI_CREATE_FIGHTTEAM: the player has joined a team, or the team has changed.
struct EventArgs_CreatTeam {
	bool bIsCreatTeam = false;
	RecordRef<GSProto::TeamInfo> teamInfo;
};
// EVENT_UI_SEARCH_FIGHTTEAM
struct EventArgs_FightTeamSearch {
	std::vector<RecordRef<GSProto::TeamListInfo>> data;
};
// EVENT_UI_REFRESH_FIGHTTEAM_GROUPCHANGE
struct EventArgs_Team_GroupChange {
	RecordRef<GSProto::CMD_TEAM_GROUP_CHG_SC> data;
};
// EVENT_UI_REFRESH_FIGHTTEAM_INVITATIONLIST
struct EventArgs_Team_InvitationList {
	RecordRef<GSProto::CMD_TEAM_GET_INVITELIST_SC> data;
};
// EVENT_UI_REFRESH_FIGHTTEAM_APPLYREDPOINT
struct EventArgs_FightTeamApplyRed {
	RecordRef<GSProto::CMD_TEAM_APPLY_RED_SC> data;
};
// EVENT_UI_FIGHTTEAM_INVITATION_ANSWER
struct EventArgs_FightTeamGroupAnswer {
	RecordRef<GSProto::CMD_TEAM_GROUP_INVITE_ANSWER_SC> data;
};
// EVENT_UI_FIGHTTEAM_UUID_QUEUE
struct EventArgs_FightTeamQUEUEUUID {
	RecordRef<GSProto::CMD_TEAM_QUEUE_UUID_SC> data;
};
// EVENT_UI_FIGHTTEAM_HONOR_QUEUE
struct EventArgs_HonorQueue {
	RecordRef<GSProto::CMD_TEAM_HONOR_QUEUE_SC> data;
};
