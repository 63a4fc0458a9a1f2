// The part of TankSystem that sends requests to the server.

#include "model/TankSystem.h"
#include "net/Request.h"
#include "records/gs_battle_room.h"
#include "records/gs_battle_skill.h"
#include "records/gs_hero.h"
#include "records/gs_rune.h"
#include "windows/UINetTipsSgl.h"

using namespace GSProto;

void TankSystem::SendSelectTankSkinAndShellRequest(int iTankID, int iSkinID, int iShellID)
{
	SendRequest(
		CMD_SELECT_TANK, &CSMessage::selectTank, {.iTankID = iTankID, .iShellId = iShellID, .iSkinId = iSkinID});
}

void TankSystem::SendEquipTankRequest(int iTankID, int iNewID, int iOldID)
{
	SendRequest(CMD_EQUIP_TANK, &CSMessage::equipTank, {.iTankID = iTankID, .iNewID = iNewID, .iOldID = iOldID});
	UINetTipsSgl::Show();
}

void TankSystem::SendFillBulletRequest(int iTankID)
{
	SendRequest(CMD_FILL_BULLET, &CSMessage::fillTank, {.iTankID = iTankID});
}

void TankSystem::SendRoomSelectTankRequest(int iTankID)
{
	SendRequest(CMD_ROOM_SELECT_TANK, &CSMessage::csRoomSelectTank, {.iTankID = iTankID});
}

void TankSystem::SenKickRoomMemberRequest(int memberId)
{
	SendRequest(CMD_ROOM_FORCELEAVE, &CSMessage::csRoomForceLeave, {.iMemberID = memberId});
}

void TankSystem::SendPropUpgradeRequest(int iTankID, int iTankUUID, int iUpgradeType)
{
	SendRequest(CMD_TANK_PROP_UPGRADE, &CSMessage::csTankPropUpgrade,
		{.iTankID = iTankID,
			.iUpgradeType = iUpgradeType,
			.iGameRule = enRoomGameRule_Commander,
			.iTankUUID = iTankUUID});
	UINetTipsSgl::Show();
}

void TankSystem::SendSaveTankReq(const std::vector<RecordRef<TankInfoCommander>> &heroes, int type)
{
	SendRequest(CMD_SAVE_COMMANDER_TANK, &CSMessage::csSaveCommanderTank,
		{.lstTankListCommander = heroes, .iCommanderType = type});
}

void TankSystem::SendChangeTankInBattleRequest(int iTankID)
{
	SendRequest(CMD_CHANGE_TANK_IN_BATTLE, &CSMessage::csChangeTankInBattle, {.iTankID = iTankID});
}

void TankSystem::SendSuperSkillState(int state)
{
	SendRequest(CMD_REQ_BIGSKILLSTATE, &CSMessage::csReqBigSkillState, {.iBigSkillState = state});
}

void TankSystem::SendEquipUpgrade(int iEquipUUID, int iTankUUID, const std::vector<RecordRef<stEquipment>> &lstEquip)
{
	SendRequest(CMD_EQUIPMEN_UPGRADE, &CSMessage::csEquipmenUpgrade,
		{.iTankUUID = iTankUUID, .iEquipUUID = iEquipUUID, .lstEquip = lstEquip});
	UINetTipsSgl::Show();
}

void TankSystem::SendHeroQualityUpgrade(const std::vector<RecordRef<stSeniorTankUpgrade>> &data)
{
	SendRequest(CMD_TANK_SENIOR_UPGRADE, &CSMessage::csTankSeniorUpgrade, {.lstSeniorTankUpgrade = data});
}

std::vector<RecordRef<stSeniorTankUpgrade>> TankSystem::GetTankItemInfoByUUID(const std::vector<Heroes> &groups)
{
	std::vector<RecordRef<stSeniorTankUpgrade>> upgrades;
	for (const Heroes &group : groups) {
		if (group.empty())
			continue;
		stSeniorTankUpgrade upgrade{.iTankUUID = group.front()->mTankUUID};
		for (const RecordRef<TankItemInfo> &hero : group)
			if (hero->mTankUUID != upgrade.iTankUUID)
				upgrade.lstTank.emplace_back(stTank{.iTankUUID = hero->mTankUUID});
		upgrades.emplace_back(std::move(upgrade));
	}
	return upgrades;
}

void TankSystem::SendHeroReset(int tankUUID)
{
	SendRequest(CMD_TANK_DEMOTE, &CSMessage::csTankDemote, {.iTankUUID = tankUUID});
}

void TankSystem::SendHeroResonate(int iType, int iTankUUID, int iResonateIndex)
{
	SendRequest(CMD_TANK_RESONATE, &CSMessage::csTankResonate,
		{.iCommand = iType, .iTankUUID = iTankUUID, .iResonateIndex = iResonateIndex});
}

void TankSystem::SendSkinLevelUpgrade(int iTankUUID, int iSkinID)
{
	UINetTipsSgl::Show();
	SendRequest(CMD_TANK_SKIN_UPGRADE, &CSMessage::csTankSkinUpgrade, {.iTankUUID = iTankUUID, .iSkinID = iSkinID});
}

void TankSystem::SendTalentUpgrade(int iTankUUID, int iTalentID)
{
	UINetTipsSgl::Show();
	SendRequest(
		CMD_TANK_TALNET_UPGRADE, &CSMessage::csTankTalnetUpgrade, {.iTankUUID = iTankUUID, .iTalentID = iTalentID});
}
