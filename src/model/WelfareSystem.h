#pragma once

#include "engine/Record.h"
#include "model/Entity.h"
#include "records/gs_progress.h"

// What EVENT_GLOBAL_GET_WELFARE carries.
struct EventArgs_Get_Welfare {
	RecordRef<GSProto::ClientActivityInfo> mActivityInfo;
};

// An older list of gifts that the server keeps. No player has this system; the activities of today are known to
// ActivityManager.
class WelfareSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	static void SendQueryActivityRequest();
	static void SendGetActivityRequest(int iID, int iWelFareIndex);

private:
	void OnWelfareRecvPackage(const GSProto::SCMessage &message);
	void OnGetActivity(const GSProto::CMD_GET_ACTIVITY_SC &answer);
};
