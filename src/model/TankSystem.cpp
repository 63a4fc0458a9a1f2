#include "model/TankSystem.h"

#include "engine/Log.h"
#include "login/LoginManager.h"
#include "net/Request.h"
#include "records/gs_economy.h"
#include "records/gs_progress.h"
#include "records/gs_shared.h"

TankSystem::TankSystem()
{
	PBNetworkWrapper::mRecvEvent.Add(Bind<&TankSystem::OnMyTankRecvPackage>(this));
}

void TankSystem::SendQueryAssetsRequest()
{
	SendRequest(GSProto::CMD_QUERY_ASSETS, &GSProto::CSMessage::csQueryAssets, {});
}

void TankSystem::OnMyTankRecvPackage(const GSProto::SCMessage &message)
{
	if (message.iCmd != GSProto::CMD_QUERY_ASSETS)
		return;
	LogInfo("what the player has is not read yet");
	SendRequest(GSProto::CMD_QUERY_SEGMENT, &GSProto::CSMessage::querySegment,
		{.accountInfo = LoginManager::GetInstance().GetGameAccount()});
}
