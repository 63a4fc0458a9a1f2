#pragma once

#include "engine/Record.h"
#include "model/Entity.h"
#include "records/gs_shared.h"
#include "records/gs_social.h"

// What EVENT_PVE_RANK_QUERY carries.
struct EventArgs_PVERankQueryInfo {
	RecordRef<GSProto::CMD_QUERY_RANKPVE_SC> data;
};

// The player's way through the levels that are played alone, and how they stand among others there.
class PVESystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	static void SendQueryRankPVEInfo(int iPVEID);

	// How far the player has come, and what the server keeps of a level with a boss. Before the login there is nothing.
	static int GetPveNodeID();
	static RecordRef<GSProto::stGamePVEData> GetPveBossDataById(int id);
	// Whether the player has fought on a level without a boss.
	static bool IsFightPVENormal(int id);

private:
	void OnPVESystemRecvPackage(const GSProto::SCMessage &message);
};
