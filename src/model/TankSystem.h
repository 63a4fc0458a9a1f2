#pragma once

#include "engine/Record.h"
#include "model/Entity.h"
#include "model/TankItemInfo.h"
#include "records/gs_economy.h"
#include "records/gs_shared.h"

// What EVENT_GLOBAL_CMD_SELECTTANKCHANGE carries.
struct EventArgs_SelectTankChange {
	int TankId;
};
// What EVENT_GLOBAL_CMD_QUERY_ASSETS carries.
struct EventArgs_QueryAssetsInfo {
	RecordRef<GSProto::CMD_QUERY_ASSETS_SC> data;
};

// The first of the player's systems. Through it every account of what the player holds comes into the game, whichever
// answer brings it; and it keeps the heroes.
class TankSystem : public EntitySubSystem {
public:
	bool Create(Entity &master, const Value &createCtx) override;

	// Asks for a fresh account; everything follows from its answer.
	static void SendQueryAssetsRequest();
	// Applies an account. Nothing happens without one, and before the first login.
	static void RefreshTankSystem(const RecordRef<GSProto::AccountAssets> &assets);

	int mCurrentTankID = 0;
	std::vector<RecordRef<TankItemInfo>> mTankItemInfoList; // the heroes; so far nobody has any
	// All of them, or those at one position.
	std::vector<RecordRef<TankItemInfo>> GetHaveTankItemInfoList(int position = -1) const
	{
		(void)position;
		return mTankItemInfoList;
	}
	// By the hero's own number; none when the player has no such hero.
	RecordRef<TankItemInfo> GetTankItemInfo(int iTankeUUID) const;
	static RecordRef<TankItemInfo> GetTankItemInfoByUUID(int iUUID);
	Ref<Entity> GetTankEntity(int iTankUUID) const;
	// Those who go into a fight together, by the kind of fight (GSProto::enSaveCommanderType). An empty place is a hero
	// without a number.
	using FightArmy = std::vector<RecordRef<TankItemInfo>>;
	const FightArmy &SetFightArmyInfoList(int type, const std::vector<RecordRef<GSProto::TankInfoCommander>> &heroes);

	RecordRef<GSProto::AccountSegment> mRepeatAccountData; // how far another garden of the player is

private:
	void OnMyTankRecvPackage(const GSProto::SCMessage &message);
	void OnQueryAssets(const RecordRef<GSProto::CMD_QUERY_ASSETS_SC> &answer);
	void Refresh(const GSProto::AccountAssets &assets);
	void SetFightArmies(const GSProto::AccountAssets &assets);

	std::map<int, FightArmy> mFightArmyDic;
};
