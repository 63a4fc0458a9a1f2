#include "model/WelfareSystem.h"

#include "core/GlobalEventManager.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "windows/UINetTipsSgl.h"

using namespace GSProto;

bool WelfareSystem::Create(Entity &master, const Value &createCtx)
{
	Listen(Bind<&WelfareSystem::OnWelfareRecvPackage>(this));
	return EntitySubSystem::Create(master, createCtx);
}

void WelfareSystem::SendQueryActivityRequest()
{
	const DateTime now = DateTime::UtcNow();
	SendRequest(CMD_QUERY_ACTIVITY, &CSMessage::queryActivity, {.iTimeZone = int(now.SecondsSince(now.ToLocal()))});
	UINetTipsSgl::Show();
}

void WelfareSystem::SendGetActivityRequest(int iID, int iWelFareIndex)
{
	SendRequest(CMD_GET_ACTIVITY, &CSMessage::getActivity, {.iID = iID, .iWelFareIndex = iWelFareIndex});
	UINetTipsSgl::Show();
}

void WelfareSystem::OnWelfareRecvPackage(const SCMessage &message)
{
	if (message.iCmd == CMD_GET_ACTIVITY) {
		UINetTipsSgl::Hidden();
		OnGetActivity(*message.scGetActivity);
	} else if (message.iCmd == CMD_QUERY_ACTIVITY) {
		UINetTipsSgl::Hidden();
		GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_OPEN_WELFARE);
	}
}

void WelfareSystem::OnGetActivity(const CMD_GET_ACTIVITY_SC &answer)
{
	if (answer.iResult != 0) {
		LogError("CMD_GET_ACTIVITY|Error!!!!");
		return;
	}
	TankSystem::RefreshTankSystem(answer.updateAssets);
	if (answer.activityInfo)
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_GLOBAL_GET_WELFARE, EventArgs_Get_Welfare{answer.activityInfo});
	SendQueryActivityRequest();
}
