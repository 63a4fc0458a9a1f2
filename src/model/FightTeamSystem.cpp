#include "model/FightTeamSystem.h"

#include "net/Request.h"
#include "records/gs_team.h"
#include "ui/UINetTipsSgl.h"

using namespace GSProto;

bool FightTeamSystem::Create(Entity &master, const Value &createCtx)
{
	Listen(Bind<&FightTeamSystem::OnPlayerSystemRecvPackage>(this));
	return EntitySubSystem::Create(master, createCtx);
}

void FightTeamSystem::SendDealWithApplyRequest(
	const std::string &strTeamUUID, const std::string &strPlayerUUID, bool isAccept)
{
	constexpr int accept = 1, refuse = 2;
	SendRequest(CMD_TEAM_APPLY_PROCESS, &CSMessage::csApplyProcess,
		{.strTeamUUID = strTeamUUID, .strPlayerUUID = strPlayerUUID, .iOpType = isAccept ? accept : refuse});
	UINetTipsSgl::Show();
}

void FightTeamSystem::OnPlayerSystemRecvPackage(const SCMessage &message)
{
	if (message.iCmd == CMD_TEAM_APPLY_PROCESS)
		UINetTipsSgl::Hidden();
}
