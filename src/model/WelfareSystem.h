#pragma once

#include "engine/Record.h"
#include "model/Entity.h"
#include "records/gs_progress.h"

// The argument of EVENT_GLOBAL_GET_WELFARE.
struct EventArgs_Get_Welfare {
	RecordRef<GSProto::ClientActivityInfo> mActivityInfo;
};

// An older list of gifts on the server. No player has this system; see ActivityManager for today's activities.
class WelfareSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	static void SendQueryActivityRequest();
	static void SendGetActivityRequest(int iID, int iWelFareIndex);

private:
	void OnWelfareRecvPackage(const GSProto::SCMessage &message);
	void OnGetActivity(const GSProto::CMD_GET_ACTIVITY_SC &answer);
};
