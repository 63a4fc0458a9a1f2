#pragma once

#include "engine/Record.h"

namespace GSProto {
struct CMD_CDKEY_COVERT_SC;
struct CMD_CHAMPIONSHIP_INVITE_SC;
struct CMD_CREATE_ROOM_SC;
struct CMD_DAY_TASK_REQ_SC;
struct CMD_DO_BINDACCOUNT_SC;
struct CMD_MAIL_DELETE_SC;
struct CMD_MAIL_LIST_SC;
struct CMD_OPEN_RUNE_RED_SC;
struct CMD_QUERY_BINDACCOUNT_SC;
struct CMD_QUERY_FUNC_OPEN_SC;
struct CMD_REQ_RUNEPAGE_BRIEF_INFO_IN_ROOM_SC;
struct CMD_ROOM_OTHER_SELECT_TANK_SC;
struct CMD_ROOM_SELECT_TANK_SC;
struct CMD_SEASON_FINISH_SC;
struct CMD_SKILL_CD_CHG_SC;
}

// The arguments of the events that ServerMessages raises with the server's messages.

// EVENT_GLOBAL_CMD_QUERY_BINDACCOUNT and EVENT_GLOBAL_CMD_DO_BINDACCOUNT; each sets one of the two.
struct EventArgs_BindAccountInfo {
	RecordRef<GSProto::CMD_QUERY_BINDACCOUNT_SC> mQueryBindAccount;
	RecordRef<GSProto::CMD_DO_BINDACCOUNT_SC> mDoBindAccount;
};
struct EventArgs_Mail_Open { // EVENT_MAIL_OPEN
	RecordRef<GSProto::CMD_MAIL_LIST_SC> data;
};
struct EventArgs_Mail_Delete { // EVENT_MAIL_DELETE
	RecordRef<GSProto::CMD_MAIL_DELETE_SC> data;
};
struct EventArgs_Mail_GetAttachment { // EVENT_MAIL_GETATTACHMENT
	std::string uuid;
};
struct EventArgs_Mail_RedNotice { // EVENT_MAIL_REDPOINT, EVENT_NEWS_RED
	bool b = false;
};
struct EventArgs_PlayerDailyTaskQueue { // EVENT_PLAYERINFO_REFRESHDAILYTASK
	RecordRef<GSProto::CMD_DAY_TASK_REQ_SC> data;
};

// A red dot on a tab of the tasks.
enum class enTypeVornTaskTab { SevenReward, Activity, DayTask, Achievement };
enum class RedTipType { None, Warning, Normal };
struct EventArgs_DayTaskRedPoint { // EVENT_DAYTASK_REDPOINT
	enTypeVornTaskTab mTab;
	RedTipType mType;
};
struct EventArgs_SignInRedPoint { // EVENT_SIGNIN_REDPOINT
	bool b = false;
};
struct EventArgs_CDKEYConvertReq { // EVENT_TANK_CDKEY_CONVERT_FINISH
	RecordRef<GSProto::CMD_CDKEY_COVERT_SC> data;
};
struct EventArgs_Open_Funcs { // EVENT_QUERY_OPEN_FUNCS
	RecordRef<GSProto::CMD_QUERY_FUNC_OPEN_SC> mData;
};

// For the battle modes.
struct EventArgs_RoomInfo { // EVENT_GLOBAL_CMD_CREATE_ROOM
	RecordRef<GSProto::CMD_CREATE_ROOM_SC> mCreateRoomRes;
};
struct EventArgs_RoomSelectTank { // EVENT_GLOBAL_CMD_ROOM_SELECT_TANK
	RecordRef<GSProto::CMD_ROOM_SELECT_TANK_SC> data;
};
struct EventArgs_RoomOtherSelectTank { // EVENT_GLOBAL_CMD_ROOM_OTHER_SELECT_TANK
	RecordRef<GSProto::CMD_ROOM_OTHER_SELECT_TANK_SC> data;
};
struct EventArgs_SeasonFinish { // EVENT_GLOBAL_CMD_SEASONFINISH
	RecordRef<GSProto::CMD_SEASON_FINISH_SC> data;
};
struct EventArgs_ChampionshipInvite { // EVENT_CHAMPIONSHIP_INVITE
	RecordRef<GSProto::CMD_CHAMPIONSHIP_INVITE_SC> data;
};
struct EventArgs_ChampionshipJoinMatch {}; // EVENT_CHAMPIONSHIP_JOINMATCH
struct EventArgs_RuneRedPoint {            // EVENT_RUNE_REDPOINT
	RecordRef<GSProto::CMD_OPEN_RUNE_RED_SC> data;
};
struct EventArgs_RuneRedPointDetail { // EVENT_RUNE_REDPOINTDETAIL
	int funcId = 0;
	bool b = false;
};
struct EventArgs_ReqOnBattleRunePageInfo { // EVENT_REQ_ONBATTLE_RUENPAGEINFO
	RecordRef<GSProto::CMD_REQ_RUNEPAGE_BRIEF_INFO_IN_ROOM_SC> data;
};
struct EventArgs_SkillCDChg { // EVENT_SKILLCDCHG
	RecordRef<GSProto::CMD_SKILL_CD_CHG_SC> data;
};
