#include "model/GameManager.h"

#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/TimeTexts.h"
#include "core/VersionData.h"
#include "engine/Log.h"
#include "model/ActivityManager.h"
#include "model/Actor.h"
#include "model/BattleGuides.h"
#include "model/EntityManager.h"
#include "model/PlayerNotes.h"
#include "model/PriceOfTime.h"

DESCRIBE(GameManager)

void GameManager::CreateActorFromNet()
{
	if (mActor)
		mActor->Release();
	mOwnActor = EntityManager::CreateEntityCommon<Actor>({});
	mActor = mOwnActor.get();
}

bool GameManager::CheckMoney(int kind, int amount) const
{
	if (kind < 1 || kind > 3) {
		LogWarning("未知类型"); // unknown kind
		return false;
	}
	if (!mActor)
		return false;
	const int owned[] = {mActor->GetGold(), mActor->GetDiamond(), mActor->GetCocoaBeans()};
	return owned[kind - 1] >= amount;
}

// clang-format off
void GameManager::SetPlayerPrefs(std::string_view name, std::string_view value) { PlayerNotes::Set(name, value); }
std::string GameManager::GetPlayerPrefs(std::string_view name) { return PlayerNotes::Get(name); }
int GameManager::GetPlayerPrefsNum(std::string_view name) { return PlayerNotes::GetNumber(name); }
PriceOfTime GameManager::TimeToCost(int seconds) { return PriceOfTime::Of(seconds); }
std::string GameManager::GetDscTimeOnLineDes(int seconds) { return timeTexts::LastHere(seconds); }
std::string GameManager::GetDscTimeAfterDes(int seconds) { return timeTexts::ToGo(seconds); }
std::string GameManager::GetDscTimeDes(int seconds) { return timeTexts::Ago(seconds); }
int GameManager::VersionString2Int(std::string_view version) { return VersionData::VersionString2Int(version); }
bool GameManager::GetGuideOpen(int kind) { return BattleGuides::GetGuideOpen(kind); }
void GameManager::SetGuideOpen(int kind) { BattleGuides::SetGuideOpen(kind); }
bool GameManager::QueryFenroActivityState(int kind) { return ActivityManager::GetInstance().IsActivityActive(kind); }
bool GameManager::QueryActivityState(int kind) { return ActivityManager::IsOpenToPlayer(kind); }
std::string GameManager::GetGlobalstrByKey(int key) { return PlayerFactory::GetInstance().GetGlobalValue(key); }
