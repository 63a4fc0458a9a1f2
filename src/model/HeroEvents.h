#pragma once

#include "config/ShopItemInfo.h"
#include "model/TankItemInfo.h"
#include "records/gs_hero.h"
#include "records/gs_rune.h"

// The arguments of the events that TankSystem raises when the server sends news of heroes.

// EVENT_GLOBAL_CMD_SELECT_TANK
struct EventArgs_MyTank {
	int mCurTankID = 0;
	std::vector<RecordRef<::ShopItemInfo>> mEquipItemInfoList;
	std::vector<RecordRef<TankItemInfo>> mTankItemInfoList;
};
// EVENT_UI_HERO_PROPERTY_UP
struct EventArgs_PropLvUpEvent {
	RecordRef<GSProto::CMD_TANK_PROP_UPGRADE_SC> data;
	TankItemInfo::Properties oldDic, newDic;
};
// EVENT_GLOBAL_ADD_MYTANK
struct EventArgs_AddTankEvent {
	int mTankID = 0;
	int mTankUUID = 0;
};
// EVENT_CHANGE_TANK_IN_BATTLE
struct EventArgs_ChangeTankInBattleEvent {
	int mTankID = 0;
};
// EVENT_MAP_EQUIP_REFRESH: the places of a hero where equipment was changed or upgraded.
struct EventArgs_EquipUpdate {
	std::vector<int> parts;
};
// EVENT_TUVO_PROPERTY_CHG_ANIMATION: what has changed about a hero.
struct EventArgs_TuvoProperty_CHG_Animation {
	TankItemInfo::Properties addPropertyDic;
};
// EVENT_TUVO_EQUIP_UPGRADE
struct EventArgs_EquipUpgrade {
	RecordRef<GSProto::CMD_EQUIPMEN_UPGRADE_SC> result;
};
// EVENT_TUVO_HERO_RESONATE_REFRESH
struct EventArgs_Resonate {
	int type = 0; // GSProto::enResonate
	int index = 0;
};
