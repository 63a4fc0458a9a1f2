// The part of TankSystem that handles the server's answers about heroes, their equipment and their workers.

#include "config/Currencies.h"
#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/TankFactory.h"
#include "core/TimeManager.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "model/BagSystem.h"
#include "model/HeroEvents.h"
#include "model/OwnPlayer.h"
#include "model/PlayerSystem.h"
#include "model/ServerAnswers.h"
#include "model/ShopSystem.h"
#include "model/TankSystem.h"
#include "windows/SampleTipsSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

using namespace GSProto;
using Properties = TankItemInfo::Properties;

namespace {
constexpr int WorkerGoesAlong = 2769;
constexpr int WorkerStays = 2770;

void TellChange(Properties change)
{
	Tell(EVENT_TUVO_PROPERTY_CHG_ANIMATION, EventArgs_TuvoProperty_CHG_Animation{std::move(change)});
}

Properties PropertiesOf(int hero)
{
	const RecordRef<TankItemInfo> found = TankSystem::GetTankItemInfoByUUID(hero);
	return found ? found->mTuvo_Role_Property : Properties();
}

// Applies a new account, and returns how that changes a hero's properties.
Properties Apply(const RecordRef<AccountAssets> &assets, int hero)
{
	const Properties before = PropertiesOf(hero);
	TankSystem::RefreshTankSystem(assets);
	return TankItemInfo::CompareRole_Property_List(before, PropertiesOf(hero));
}

int PlaceOf(int equipmentUUID)
{
	return equipmentUUID >> 16;
}

std::vector<RecordRef<ItemInfo>> WithGold(int gold, const std::vector<RecordRef<ItemInfo>> &items)
{
	std::vector<RecordRef<ItemInfo>> all;
	if (gold > 0)
		all.emplace_back(ItemInfo{.iItemID = CounterItem::Gold, .iCount = gold});
	all.insert(all.end(), items.begin(), items.end());
	return all;
}

// Gives a hero another worker, or none. The new worker leaves the hero to whom it belonged, and the hero's old worker
// becomes free.
void MoveWorker(const stEquipmentActionData &action)
{
	const LocManager &texts = LocManager::GetInstance();
	const std::shared_ptr<PlayerMap> map = OpenMap::Get();
	if (!map)
		return;
	if (action.iNewUUIDExt != 0) {
		if (action.iSourceTankUUID != 0)
			map->HeroUnquipTuvo(action.iNewUUIDExt);
		if (action.iOldUUIDExt != 0)
			map->HeroUnquipTuvo(action.iOldUUIDExt);
		if (map->HeroEquipTuvo(action.iNewUUIDExt, action.iTankUUID))
			SampleTipsSgl::Open(texts.GetText(WorkerGoesAlong));
	} else if (action.iOldUUIDExt != 0) {
		map->HeroUnquipTuvo(action.iOldUUIDExt);
		SampleTipsSgl::Open(texts.GetText(WorkerStays));
	}
}
}

const ServerAnswer TankSystem::answers[] = {
	{CMD_QUERY_ASSETS,
		[](const SCMessage &message) {
			if (const Ref<TankSystem> self = OwnSystem<TankSystem>())
				self->OnQueryAssets(message.scQueryAssets);
		}},
	{CMD_SELECT_TANK, BodyToSystem<&TankSystem::OnSkinChosen, &SCMessage::scSelectTank>, true},
	{CMD_EQUIP_TANK, nullptr, true},
	{CMD_UPGRADE_TANK, nullptr, true},
	{CMD_FILL_BULLET, BodyToSystem<&TankSystem::OnBulletsFilled, &SCMessage::scFillTank>, true},
	{CMD_TANK_PROP_UPGRADE, ToSystem<&TankSystem::OnLevelUp>, true},
	{CMD_SAVE_COMMANDER_TANK, BodyToSystem<&TankSystem::OnArmySaved, &SCMessage::scSaveCommanderTank>},
	{CMD_NOTIFY_TANKUNLOCK, BodyToSystem<&TankSystem::OnHeroUnlocked, &SCMessage::scNotifyTankunlock>},
	{CMD_CHANGE_TANK_IN_BATTLE, BodyToSystem<&TankSystem::OnHeroChanged, &SCMessage::scChangeTankInBattle>},
	{CMD_QUERY_TOKENCHEST, BodyToSystem<&TankSystem::OnTokenChest, &SCMessage::scQueryTokenchest>},
	{CMD_EQUIPMENT, ToSystem<&TankSystem::OnEquipped>, true},
	{CMD_EQUIPMEN_UPGRADE, ToSystem<&TankSystem::OnEquipmentUpgraded>, true},
	{CMD_TANK_SENIOR_UPGRADE, BodyToSystem<&TankSystem::OnQualityUp, &SCMessage::scTankSeniorUpgrade>},
	{CMD_TANK_DEMOTE, BodyToSystem<&TankSystem::OnHeroReset, &SCMessage::scTankDemote>},
	{CMD_TANK_RESONATE, BodyToSystem<&TankSystem::OnResonated, &SCMessage::scTankResonate>},
	{CMD_TANK_SKIN_UPGRADE,
		ToSystem<&TankSystem::OnUpgraded<EVENT_TUVO_SKIN_UPGRADE_REFRESH, &SCMessage::scTankSkinUpgrade>>, true},
	{CMD_TANK_TALNET_UPGRADE,
		ToSystem<&TankSystem::OnUpgraded<EVENT_TUVO_TALENT_UPGRADE_REFRESH, &SCMessage::scTankTalnetUpgrade>>, true},
};

void TankSystem::OnMyTankRecvPackage(const SCMessage &message)
{
	ServerAnswer::Hear(answers, message);
}

void TankSystem::OnSkinChosen(const CMD_SELECT_TANK_SC &answer)
{
	if (answer.iResult != 0)
		return LogError("CMD_SELECT_TANK 请求失败！！！！"); // the request has failed
	const auto hero = std::ranges::find(
		mTankItemInfoList, answer.iTankID, [](const RecordRef<TankItemInfo> &hero) { return hero->mTankID; });
	if (hero == mTankItemInfoList.end())
		return;
	const auto &row = TankFactory::GetInstance().GetTankItem(answer.iTankID);
	(*hero)->iCurSkin = answer.iSkinId == 0 && row ? row->mTankDefaultSkinID : answer.iSkinId;
	(*hero)->iCurShell = answer.iShellId == 0 && row ? row->mTankDefaultShellID : answer.iShellId;
}

void TankSystem::OnBulletsFilled(const CMD_FILL_BULLET_SC &answer)
{
	if (answer.iResult != 0)
		return LogError("CMD_FILL_BULLET 请求失败！！！！"); // the request has failed
	const RecordRef<PlayInfoData> profile = OwnProfile();
	Tell(EVENT_GLOBAL_REFRESH_PROPRERTY,
		EventArgs_RefreshProperty{OPER_ADD, answer.iDiamond, answer.iGold, profile ? profile->mCocoaBeans : 0,
			profile ? profile->mIron : 0, profile ? profile->mSource : 0});
	const auto &row = TankFactory::GetInstance().GetTankItem(answer.iTankID);
	if (const Ref<BagSystem> bag = OwnSystem<BagSystem>(); row && bag)
		bag->ChangeBagItemCount(row->mSkillItem, answer.iSpeicalCount);
	Tell(EVENT_GLOBAL_CMD_SELECT_TANK, EventArgs_MyTank{answer.iTankID});
	Tell(EVENT_GLOBAL_REFRESH_CMD_QUERY_ASSETS);
	Tell(EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, EventArgs_Buy_ShopItem_Finish());
}

void TankSystem::OnLevelUp(const SCMessage &message)
{
	const RecordRef<CMD_TANK_PROP_UPGRADE_SC> &answer = message.scTankPropUpgrade;
	if (!answer)
		return;
	if (answer->iResult != 0)
		return LogError(
			"CMD_TANK_PROP_UPGRADE 请求失败！！！！" + std::to_string(answer->failReason)); // the request has failed
	enum Kind { Health = 1, Attack, Skill, AllThree };
	const Properties before = PropertiesOf(answer->iTankUUID);
	if (const RecordRef<TankItemInfo> hero = GetTankItemInfo(answer->iTankUUID)) {
		const int kind = answer->iUpgradeType;
		if (kind == Health || kind == AllThree)
			hero->iPropLevel = answer->iNewLv;
		if (kind == Attack || kind == AllThree)
			hero->iCommonAttackLv = answer->iNewLv;
		if (kind == Skill || kind == AllThree)
			hero->iSuperSkillLv = answer->iNewLv;
		hero->iHeroChip = answer->iChip;
	}
	const Properties after = PropertiesOf(answer->iTankUUID);
	Properties change = TankItemInfo::CompareRole_Property_List(before, after);
	TankItemInfo::Property_ListBaseFiltrate(change);
	TellChange(change);
	PlayerSystem::SendRedNoticeRequest();
	Tell(EVENT_UI_HERO_PROPERTY_UP, EventArgs_PropLvUpEvent{answer, before, after});
}

void TankSystem::OnArmySaved(const CMD_SAVE_COMMANDER_TANK_SC &answer)
{
	if (answer.iResult != 0)
		return LogWarning("the server keeps the line-up that it had");
	SetFightArmyInfoList(answer.iCommanderType, answer.lstTankListCommander);
	Tell(EVENT_TUVO_ROLE_ARMY_SAVE);
}

void TankSystem::OnHeroUnlocked(const CMD_NOTIFY_TANKUNLOCK_SC &answer)
{
	LogInfo("hero " + std::to_string(answer.iTankID) + " can be had now");
	Tell(EVENT_GLOBAL_ADD_MYTANK,
		EventArgs_AddTankEvent{answer.iTankID, answer.iTankID | int(mTankItemInfoList.size()) << 16});
}

void TankSystem::OnHeroChanged(const CMD_CHANGE_TANK_IN_BATTLE_SC &answer)
{
	if (answer.iResult != 0)
		return;
	Tell(EVENT_CHANGE_TANK_IN_BATTLE, EventArgs_ChangeTankInBattleEvent{answer.iTankID});
	Preferences::SetInt(std::to_string(answer.iTankID), 1);
}

void TankSystem::OnTokenChest(const CMD_QUERY_TOKENCHEST_SC &answer)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return;
	profile->mTokenChestEnable = answer.bTokenChestEnable;
	profile->mTokenChestLevel = answer.iTokenChestLevel;
	profile->mTokenChestLeftTime = answer.iTokenChestLeftTime;
	profile->mTokenChestCount = answer.iTokenChestCount;
	if (answer.iTokenChestLeftTime > 0)
		TimeManager::Register(TimeEventDef::Event_TokenLeftTime, answer.iTokenChestLeftTime);
	Tell(EVENT_BUY_TOKEN_SUCCESS);
}

// Handles the answer after equipment was put on or taken off, or after a hero's worker was changed.
void TankSystem::OnEquipped(const SCMessage &message)
{
	const RecordRef<CMD_EQUIPMENT_SC> &answer = message.scEquipment;
	if (!answer || answer->iResult != 0)
		return;
	const auto &actions = answer->lstEquipmentActionData;
	Properties change = Apply(answer->updateAssets, actions.empty() ? 0 : actions.front()->iTankUUID);
	if (!actions.empty() && answer->iAction != 0) {
		MoveWorker(*actions.front());
		Tell(EVENT_PLAYERINFO_ADVANCE_RED);
		Tell(EVENT_TUVO_TUVOFRIENDSHIP_REFRESH, answer);
		Tell(EVENT_TUVO_HERO_TUVO_FEFRESH, actions.front()->iTankUUID);
		TankItemInfo::Property_ListBaseFiltrate(change);
	} else if (!actions.empty()) {
		EventArgs_EquipUpdate places;
		for (const auto &action : actions)
			places.parts.push_back(PlaceOf(action->iOldUUID));
		Tell(EVENT_MAP_EQUIP_REFRESH, places);
	}
	TellChange(change);
}

void TankSystem::OnEquipmentUpgraded(const SCMessage &message)
{
	const RecordRef<CMD_EQUIPMEN_UPGRADE_SC> &answer = message.scEquipmenUpgrade;
	if (!answer || answer->iResult != 0)
		return;
	const Properties change = Apply(answer->updateAssets, answer->iTankUUID);
	Tell(EVENT_MAP_EQUIP_REFRESH, EventArgs_EquipUpdate{{PlaceOf(answer->iEquipUUID)}});
	TellChange(change);
	Tell(EVENT_TUVO_EQUIP_UPGRADE, EventArgs_EquipUpgrade{answer});
}

// Handles the answer after heroes have risen in quality. If there is only one, the screen that asked shows him itself.
void TankSystem::OnQualityUp(const CMD_TANK_SENIOR_UPGRADE_SC &answer)
{
	if (answer.iResult != 0)
		return;
	RefreshTankSystem(answer.updateAssets);
	if (answer.lstSeniorTankUpgrade.size() != 1) {
		std::vector<::ShopItemInfo> cells;
		for (const auto &upgrade : answer.lstSeniorTankUpgrade)
			if (const RecordRef<TankItemInfo> hero = GetTankItemInfo(upgrade->iTankUUID))
				cells.push_back({.mID = hero->mTankID,
					.mEnShopType = enShopItemType_Tank,
					.iQuilty = upgrade->iNewLv,
					.mOwnCount = 1,
					.iLevel = hero->iHealthLv()});
		OpenWindow(enFuncName_RewardsShow,
			{cells, {}, {}, ItemFactory::GetInstance().ShopItemsOf(WithGold(answer.iAwardGold, answer.lstAwardItem))});
	}
	Tell(EVENT_TUVO_HERO_QUILTY_REFRESH);
}

void TankSystem::OnHeroReset(const CMD_TANK_DEMOTE_SC &answer)
{
	if (answer.iResult != 0)
		return;
	RefreshTankSystem(answer.updateAssets);
	OpenWindow(enFuncName_RewardsShow,
		{ItemFactory::GetInstance().ShopItemsOf(WithGold(answer.iAwardGold, answer.lstAwardItem))});
	Tell(EVENT_TUVO_HERO_QUILTY_REFRESH);
}

void TankSystem::OnResonated(const CMD_TANK_RESONATE_SC &answer)
{
	if (answer.iResult != 0)
		return;
	RefreshTankSystem(answer.updateAssets);
	switch (answer.iCommand) {
	case enResonate_UP:
	case enResonate_Down:
	case enResonate_ResetLeftTime:
		return Tell(EVENT_TUVO_HERO_RESONATE_REFRESH, EventArgs_Resonate{answer.iCommand, answer.iResonateIndex});
	case enResonate_OpenByDiamond:
		return Tell(EVENT_TUVO_HERO_RESONATE_REFRESH, EventArgs_Resonate{answer.iCommand, -1});
	}
}

template <auto Event, auto Body>
void TankSystem::OnUpgraded(const SCMessage &message)
{
	const auto &answer = message.*Body;
	if (!answer || answer->iResult != 0)
		return;
	TellChange(Apply(answer->updateAssets, answer->iTankUUID));
	Tell(Event, answer);
}
