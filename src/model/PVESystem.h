#pragma once

#include "engine/Record.h"
#include "model/Entity.h"
#include "records/gs_social.h"

// What EVENT_PVE_RANK_QUERY carries.
struct EventArgs_PVERankQueryInfo {
	RecordRef<GSProto::CMD_QUERY_RANKPVE_SC> data;
};

// Asks how the player stands among others on a stage of the battle modes.
class PVESystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	static void SendQueryRankPVEInfo(int iPVEID);

private:
	void OnPVESystemRecvPackage(const GSProto::SCMessage &message);
};
