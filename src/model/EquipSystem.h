#pragma once

#include "model/Entity.h"
#include "model/EquipInfo.h"
#include "records/gs_rune.h"

#include <vector>

struct TankItemInfo;

// The data from which an EquipSystem is created.
struct HeroEquipSysCreateCtx {
	int iTankUUID = 0;
	std::vector<EquipRef> equipList;
};

// The equipment that one hero wears, by place. The server decides: putting on and taking off are requests, whose result
// comes with the next account.
class EquipSystem : public EntitySubSystem {
public:
	using Actions = std::vector<RecordRef<GSProto::stEquipmentActionData>>;

	bool Create(Entity &master, const Value &createCtx) override;
	void Release() override;

	const std::vector<EquipRef> &GetEquipContainer() const { return mEquipContainer; }
	void ResetContainer() { mEquipContainer.clear(); }
	// Always returns false. Use GetEquipByPos to find out what a hero wears at a place.
	static constexpr bool HasEquip(int) { return false; }
	// Returns null when the hero has no such place. SetEquipByPos does nothing then.
	EquipRef GetEquipByPos(int pos) const;
	void SetEquipByPos(int pos, EquipRef equipInfo);
	void TakeOnEquip(int id, int iUUID, int iRoleUUID, int pos);
	// Get and set what one of the player's heroes wears at a place.
	static EquipRef GetEquipByPos(int pos, int iTankUUID);
	static void SetEquipByPos(int pos, int iTankUUID, EquipRef equipInfo);

	// Returns whether a place is still closed at the hero's level.
	static bool IsLockEquipPart(int iHeroLevel, int type);
	// Returns whether the bag has something better for a place, and adds the change to the list.
	static bool GetWearStrongerEquipList(
		const TankItemInfo &tankItemInfo, const EquipInfo &equipInfo, int type, Actions *equipActionList = nullptr);

	static void SendWearEquipRequest(int tankUUID, int iNewEquipUUID, int iOldEquipID, int iReplaceTankUUID, int type,
		int iNewUUIDExt, int iOldUUIDExt);
	static void SendWearEquipListRequest(const Actions &equipActionList);
	// Asks the server to take off everything. Returns false when the hero wears nothing.
	bool AllTakeOff() const;

private:
	std::vector<EquipRef> mEquipContainer;
};
