#include "model/PlayerSystem.h"

#include "net/Request.h"
#include "records/gs_mail.h"
#include "records/gs_progress.h"

void PlayerSystem::SendQueryPlayerInfoRequest(const std::string &strUUID)
{
	if (!strUUID.empty())
		SendRequest(GSProto::CMD_QUERY_PLAYERINFO, &GSProto::CSMessage::csPlayerInfo, {.strUUID = strUUID});
}

void PlayerSystem::SendRedNoticeRequest()
{
	SendRequest(GSProto::CMD_RED_NOTICE);
	SendRequest(GSProto::CMD_MAIL_RED_NOTICE);
	SendRequest(GSProto::CMD_QUERY_SIGNIN, &GSProto::CSMessage::csQuerySignin, {.iFrom = 0});
}

void PlayerSystem::SendTaskRequest()
{
	SendRequest(GSProto::CMD_DAY_TASK_REQ);
}

void PlayerSystem::SendQueryAchievementRequest(const std::string &strPlayerUUID, int enType)
{
	SendRequest(GSProto::CMD_PLAYERINFO_ACHIEVEMENT, &GSProto::CSMessage::csPlayerInfoAchievement,
		{.strPlayerUUID = strPlayerUUID, .iAchievementItemType = enType});
}
