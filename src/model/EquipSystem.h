#pragma once

#include "model/Entity.h"
#include "model/EquipInfo.h"
#include "records/gs_rune.h"

#include <vector>

struct TankItemInfo;

// What an EquipSystem begins with.
struct HeroEquipSysCreateCtx {
	int iTankUUID = 0;
	std::vector<EquipRef> equipList;
};

// What one hero wears, by place. The server decides: whatever is put on or taken off is asked for, and comes back with
// the next account.
class EquipSystem : public EntitySubSystem {
public:
	using Actions = std::vector<RecordRef<GSProto::stEquipmentActionData>>;

	bool Create(Entity &master, const Value &createCtx) override;
	void Release() override;

	const std::vector<EquipRef> &GetEquipContainer() const { return mEquipContainer; }
	void ResetContainer() { mEquipContainer.clear(); }
	// Always false. GetEquipByPos tells what is worn at a place.
	static constexpr bool HasEquip(int) { return false; }
	// None where the hero has no such place; then nothing can be set there.
	EquipRef GetEquipByPos(int pos) const;
	void SetEquipByPos(int pos, EquipRef equipInfo);
	void TakeOnEquip(int id, int iUUID, int iRoleUUID, int pos);
	// The same for one of the player's heroes.
	static EquipRef GetEquipByPos(int pos, int iTankUUID);
	static void SetEquipByPos(int pos, int iTankUUID, EquipRef equipInfo);

	// Places open with the hero's level.
	static bool IsLockEquipPart(int iHeroLevel, int type);
	// Whether the bag has something better for a place; the change goes to the list.
	static bool GetWearStrongerEquipList(
		const TankItemInfo &tankItemInfo, const EquipInfo &equipInfo, int type, Actions *equipActionList = nullptr);

	static void SendWearEquipRequest(int tankUUID, int iNewEquipUUID, int iOldEquipID, int iReplaceTankUUID, int type,
		int iNewUUIDExt, int iOldUUIDExt);
	static void SendWearEquipListRequest(const Actions &equipActionList);
	// False when the hero wears nothing.
	bool AllTakeOff() const;

private:
	std::vector<EquipRef> mEquipContainer;
};
