#pragma once

#include "model/Entity.h"

#include <string>

// The player's part in a fight team. Teams belong to the battle modes; all that this game does for them is to let
// somebody in who has asked.
class FightTeamSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	static void SendDealWithApplyRequest(
		const std::string &strTeamUUID, const std::string &strPlayerUUID, bool isAccept);

private:
	void OnPlayerSystemRecvPackage(const GSProto::SCMessage &message);
};
