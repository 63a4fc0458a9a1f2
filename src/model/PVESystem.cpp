#include "model/PVESystem.h"

#include "core/GlobalEventManager.h"
#include "model/OwnPlayer.h"
#include "net/Request.h"
#include "records/gs_championship.h"

#include <algorithm>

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

int PVESystem::GetPveNodeID()
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	return profile ? profile->mPVENodeID : 0;
}

RecordRef<stGamePVEData> PVESystem::GetPveBossDataById(int id)
{
	if (const RecordRef<PlayInfoData> profile = OwnProfile())
		for (const auto &level : profile->mPveBossDataList)
			if (level->iGamePVENodeID == id)
				return level;
	return {};
}

bool PVESystem::IsFightPVENormal(int id)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	return profile &&
		   std::ranges::any_of(profile->mPveDataList, [&](const auto &level) { return level->iGamePVENodeID == id; });
}
