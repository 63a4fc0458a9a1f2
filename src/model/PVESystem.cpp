#include "model/PVESystem.h"

#include "core/GlobalEventManager.h"
#include "net/Request.h"

using namespace GSProto;

bool PVESystem::Create(Entity &master, const Value &createCtx)
{
	Listen(Bind<&PVESystem::OnPVESystemRecvPackage>(this));
	return EntitySubSystem::Create(master, createCtx);
}

void PVESystem::SendQueryRankPVEInfo(int iPVEID)
{
	SendRequest(CMD_QUERY_RANKPVE, &CSMessage::csQueryRankpve, {.iPVEID = iPVEID});
}

void PVESystem::OnPVESystemRecvPackage(const SCMessage &message)
{
	if (message.iCmd == CMD_QUERY_RANKPVE)
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_PVE_RANK_QUERY, EventArgs_PVERankQueryInfo{message.scQueryRankpve});
}
