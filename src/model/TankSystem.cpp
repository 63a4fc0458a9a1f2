#include "model/TankSystem.h"

#include "core/BuildSystemConfig.h"
#include "core/GlobalEventManager.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "garden/MapLimits.h"
#include "model/ActivityManager.h"
#include "model/OwnPlayer.h"
#include "net/Request.h"
#include "records/gs_hero.h"
#include "records/gs_progress.h"

#include <algorithm>

using namespace GSProto;

namespace {
// Returns the version as a number: 1110 for "1.11.0.1000".
int ClientVersion()
{
	const std::vector<std::string> parts = Split(BuildSystemConfig::BUILD_VERSION, '.');
	return parts.size() > 2 ? TryReadInt(parts[0] + parts[1] + parts[2]).value_or(0) : 0;
}
}

bool TankSystem::Create(Entity &master, const Value &createCtx)
{
	Listen(Bind<&TankSystem::OnMyTankRecvPackage>(this));
	return EntitySubSystem::Create(master, createCtx);
}

void TankSystem::SendQueryAssetsRequest()
{
	SendRequest(CMD_QUERY_ASSETS, &CSMessage::csQueryAssets, {.iClientVersion = ClientVersion()});
}

void TankSystem::OnQueryAssets(const RecordRef<CMD_QUERY_ASSETS_SC> &answer)
{
	if (answer->iResult != 0) {
		LogError("CMD_QUERY_ASSETS_SC 请求查询失败！！！！"); // the question has failed
		return;
	}
	MapLimits::InitMapLockLevel(answer->strGlobalInfo);
	if (answer->assets)
		RefreshTankSystem(answer->assets);
	else
		LogError("scQueryAssets.assets 为空！！！！"); // is missing
	GlobalEventManager::GetInstance().SetEvent(EVENT_GLOBAL_CMD_QUERY_ASSETS, EventArgs_QueryAssetsInfo{answer});
}

void TankSystem::SetFightArmies(const AccountAssets &assets)
{
	SetFightArmyInfoList(enSaveCommanderType_Normal, assets.lstTankListCommander);
	SetFightArmyInfoList(enSaveCommanderType_Arena, assets.lstDefenseTankListCommander);
	SetFightArmyInfoList(enSaveCommanderType_Arena_Attack, assets.lstAttackTankListCommander);
	SetFightArmyInfoList(enSaveCommanderType_TeamBoss, assets.lstBossTankListCommander);
	int type = enSaveCommanderType_baseCircleArray;
	for (const auto &army : assets.lstTankInfoCommanderCollection)
		SetFightArmyInfoList(type++, army->lstTankListCommanderEx);
}

const TankSystem::FightArmy &TankSystem::SetFightArmyInfoList(
	int type, const std::vector<RecordRef<TankInfoCommander>> &heroes)
{
	FightArmy &army = mFightArmyDic[type];
	army.clear();
	for (const auto &wanted : heroes) {
		auto hero = std::ranges::find_if(mTankItemInfoList, [&](const auto &hero) {
			return wanted->iTankID > 0 && hero->mIsGet && hero->mTankUUID == wanted->iTankUUID;
		});
		army.push_back(hero == mTankItemInfoList.end() ? TankItemInfo() : *hero);
	}
	return army;
}

void TankSystem::ActivityFinish(const std::string &id, double)
{
	const std::vector<std::string> parts = Split(id, '_');
	if (parts.size() > 1)
		GlobalEventManager::GetInstance().SetEvent(
			EVENT_ACTIVITY_STATE, EventArgs_ActivityState{.activity = TryReadInt(parts[1]).value_or(0)});
}

void TankSystem::RefreshAssets(const std::string &, double)
{
	SendQueryAssetsRequest();
}
