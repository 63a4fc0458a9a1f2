#pragma once

#include "model/PlayInfoData.h"

#include <string>

namespace GSProto {
struct CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE_SC;
struct CMD_PLAYERINFO_ACHIEVEMENT_RED_SC;
struct CMD_PLAYERINFO_ACHIEVEMENT_SC;
struct CMD_QUERY_FOLLOW_SC;
struct CMD_QUERY_GAMERULE_SC;
struct CMD_QUERY_PLAYERINFO_SC;
struct CMD_QUERY_RANKNUMBERICAL_REWARD_SC;
struct CMD_QUERY_RANKNUMBERICAL_SC;
struct CMD_QUERY_SEVEN_DAYAWARD_SC;
struct CMD_RECEIVE_RANKNUMBERICAL_REWARD_SC;
struct CMD_SAVE_INVITATIONCODE_SC;
struct CMD_SEVEN_DAYAWARD_GETAWARD_SC;
}

// The arguments of the events that PlayerSystem raises with the server's answers.

// EVENT_GLOBAL_CMD_PLAYERINFOREFRESH
struct EventArgs_PlayerInfoRefreshInfo {
	RecordRef<GSProto::CMD_QUERY_PLAYERINFO_SC> mPlayerInfoRes;
	RecordRef<PlayInfoData> mPlayerInfo;
	int isSuccess = 0;        // the result; 0 for success
	std::string strAskedUUID; // the id in the request; for the own profile it may be the public id

	bool IsAbout(const std::string &uuid) const
	{
		return strAskedUUID == uuid || (mPlayerInfo && mPlayerInfo->mUUID == uuid);
	}
};
// EVENT_PLAYERINFO_REFRESHACHIEVEMENT
struct EventArgs_PlayerAchievemnetQueue {
	bool isUpdate = false; // whether the server has sent this on its own, after a change
	RecordRef<GSProto::CMD_PLAYERINFO_ACHIEVEMENT_SC> data;
	std::string strPlayerUUID; // the player whose achievements these are
	bool isOwn = true;
};
// EVENT_PLAYERINFO_ACHIEVEMENT_RECEIVE
struct EventArgs_AchievementeReceive {
	RecordRef<GSProto::CMD_PLAYERINFO_ACHIEVEMENT_RECEIVE_SC> data;
};
// EVENT_PLAYERINFO_ACHIEVEMENTRED
struct EventArgs_AchievementeRed {
	RecordRef<GSProto::CMD_PLAYERINFO_ACHIEVEMENT_RED_SC> data;
};
// EVENT_SEVENDAY_QUERY_REWARD
struct EventArgs_SevenDayQuery {
	RecordRef<GSProto::CMD_QUERY_SEVEN_DAYAWARD_SC> data;
	bool isNewDay = false; // whether a new day has begun since the last answer
};
// EVENT_SEVENDAY_GET_REWARD
struct EventArgs_SevenDayGet {
	RecordRef<GSProto::CMD_SEVEN_DAYAWARD_GETAWARD_SC> data;
};
// EVENT_DAYTASK_REQ
struct EventArgs_DayTaskReq {
	int iTaskID = 0;
};

// For the battle modes.
// EVENT_GLOBAL_CMD_FANSREFRESH
struct EventArgs_Social {
	RecordRef<GSProto::CMD_QUERY_FOLLOW_SC> mQueryFollowRes;
};
// EVENT_UI_BATTLE_REFRESH
struct EventArgs_BattleColumnEvent {
	RecordRef<GSProto::CMD_QUERY_GAMERULE_SC> data;
};
// EVENT_INPUT_INVITATIONCODE_REWAED
struct EventArgs_Input_InvitationCode_Rewaed {
	RecordRef<GSProto::CMD_SAVE_INVITATIONCODE_SC> data;
};
// EVENT_QUERY_RANKNUMBERICAL
struct EventArgs_Query_RankNumberIcal_Rewaed {
	RecordRef<GSProto::CMD_QUERY_RANKNUMBERICAL_SC> data;
};
// EVENT_RANKNUMBERICAL_REWARD
struct EventArgs_RankNumberIcal_Reward {
	RecordRef<GSProto::CMD_QUERY_RANKNUMBERICAL_REWARD_SC> data;
};
// EVENT_RECEIVE_RANKNUMBERICAL_REWARD
struct EventArgs_Receive_RankNumberIcal_Reward {
	RecordRef<GSProto::CMD_RECEIVE_RANKNUMBERICAL_REWARD_SC> data;
};
