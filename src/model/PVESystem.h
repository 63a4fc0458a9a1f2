#pragma once

#include "engine/Record.h"
#include "model/Entity.h"
#include "records/gs_shared.h"
#include "records/gs_social.h"

// What EVENT_PVE_RANK_QUERY carries.
struct EventArgs_PVERankQueryInfo {
	RecordRef<GSProto::CMD_QUERY_RANKPVE_SC> data;
};

// The player's progress in the levels that are played alone, and the rankings there.
class PVESystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	static void SendQueryRankPVEInfo(int iPVEID);

	// Return the level that the player has reached, and his record on a level with a boss. 0 or null before the login.
	static int GetPveNodeID();
	static RecordRef<GSProto::stGamePVEData> GetPveBossDataById(int id);
	// Returns whether the player has fought on a level without a boss.
	static bool IsFightPVENormal(int id);

private:
	void OnPVESystemRecvPackage(const GSProto::SCMessage &message);
};
