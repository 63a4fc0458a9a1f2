#include "model/EquipSystem.h"

#include "config/PlayerFactory.h"
#include "engine/Text.h"
#include "model/BagSystem.h"
#include "model/ListOrders.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "windows/UINetTipsSgl.h"

#include <algorithm>

using namespace GSProto;

namespace {
Ref<EquipSystem> EquipmentOf(int iTankUUID)
{
	const Ref<TankSystem> heroes = OwnSystem<TankSystem>();
	const Ref<Entity> hero = heroes ? heroes->GetTankEntity(iTankUUID) : nullptr;
	return hero ? hero->GetSubSystem<EquipSystem>() : nullptr;
}
}

bool EquipSystem::Create(Entity &master, const Value &createCtx)
{
	if (const auto *worn = createCtx.As<HeroEquipSysCreateCtx>())
		mEquipContainer = worn->equipList;
	return EntitySubSystem::Create(master, createCtx);
}

void EquipSystem::Release()
{
	ResetContainer();
	EntitySubSystem::Release();
}

EquipRef EquipSystem::GetEquipByPos(int pos) const
{
	return pos >= 0 && pos < int(mEquipContainer.size()) ? mEquipContainer[pos] : EquipRef();
}

void EquipSystem::SetEquipByPos(int pos, EquipRef equipInfo)
{
	if (pos >= 0 && pos < int(mEquipContainer.size()))
		mEquipContainer[pos] = std::move(equipInfo);
}

void EquipSystem::TakeOnEquip(int id, int iUUID, int iRoleUUID, int pos)
{
	SetEquipByPos(pos, EquipInfo{.mEquipID = id, .mUUID = iUUID, .mOwnerUUID = iRoleUUID});
}

EquipRef EquipSystem::GetEquipByPos(int pos, int iTankUUID)
{
	const Ref<EquipSystem> worn = EquipmentOf(iTankUUID);
	return worn ? worn->GetEquipByPos(pos) : EquipRef();
}

void EquipSystem::SetEquipByPos(int pos, int iTankUUID, EquipRef equipInfo)
{
	if (const Ref<EquipSystem> worn = EquipmentOf(iTankUUID))
		worn->SetEquipByPos(pos, std::move(equipInfo));
}

bool EquipSystem::IsLockEquipPart(int iHeroLevel, int type)
{
	const auto levels = Split(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_EQUIP_OPENLEVEL), '#');
	return type >= 0 && type < int(levels.size()) && iHeroLevel < TryReadInt(levels[type]).value_or(0);
}

bool EquipSystem::GetWearStrongerEquipList(
	const TankItemInfo &tankItemInfo, const EquipInfo &equipInfo, int type, Actions *equipActionList)
{
	const Ref<BagSystem> bag = OwnSystem<BagSystem>();
	if (!bag || IsLockEquipPart(tankItemInfo.iHealthLv(), type))
		return false;
	const std::vector<EquipRef> wearable = bag->GetWearEquipInfoListInBag(tankItemInfo.mTankUUID, type);
	const auto best = std::ranges::min_element(wearable, CompareEquipInfoItemInfo());
	if (best == wearable.end() || equipInfo.mFightValue >= (*best)->mFightValue)
		return false;
	if (equipActionList)
		equipActionList->emplace_back(stEquipmentActionData{
			.iTankUUID = tankItemInfo.mTankUUID, .iNewUUID = (*best)->mUUID, .iOldUUID = equipInfo.mUUID});
	return true;
}

void EquipSystem::SendWearEquipRequest(
	int tankUUID, int iNewEquipUUID, int iOldEquipID, int iReplaceTankUUID, int type, int iNewUUIDExt, int iOldUUIDExt)
{
	stEquipmentActionData action{
		.iTankUUID = tankUUID, .iNewUUID = iNewEquipUUID, .iOldUUID = iOldEquipID, .iSourceTankUUID = iReplaceTankUUID};
	if (type != 0) {
		action.iNewUUIDExt = iNewUUIDExt;
		action.iOldUUIDExt = iOldUUIDExt;
	}
	UINetTipsSgl::Show();
	SendRequest(CMD_EQUIPMENT, &CSMessage::csEquipment, {.lstEquipmentActionData = {action}, .iAction = type});
}

void EquipSystem::SendWearEquipListRequest(const Actions &equipActionList)
{
	UINetTipsSgl::Show();
	SendRequest(CMD_EQUIPMENT, &CSMessage::csEquipment, {.lstEquipmentActionData = equipActionList});
}

bool EquipSystem::AllTakeOff() const
{
	Actions actions;
	for (const EquipRef &worn : mEquipContainer)
		if (worn->mEquipID > 0)
			actions.emplace_back(stEquipmentActionData{.iTankUUID = worn->mOwnerUUID, .iOldUUID = worn->mUUID});
	if (!actions.empty())
		SendWearEquipListRequest(actions);
	return !actions.empty();
}
