#include "model/GameManager.h"

#include "config/TextOf.h"
#include "core/LocalConstKey.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "model/ActivityManager.h"
#include "model/Actor.h"
#include "model/EntityManager.h"
#include "model/ItemFactory.h"
#include "model/PlayerFactory.h"
#include "model/SpecialActivity.h"

DESCRIBE(GameManager)

namespace {
// The guides of the battle modes. Those with a rank are due only from there on.
struct Guide {
	const char *word;
	int segmentKey;
	int PlayInfoData::*segment;
};
constexpr Guide guides[] = {
	{"MiscGuide", 0, nullptr},
	{"1V1Guide", enGlobal::KEY_1V1FIGHTSTART_SEGMENT, &PlayInfoData::mSegmentID},
	{"5V5Guide", enGlobal::KEY_TEAMFIGHTSTART_SEGMENT, &PlayInfoData::mSegmentID},
	{"OneHitGuide", enGlobal::KEY_ONEHITSTART_SEGMENT, &PlayInfoData::mTeamSegmentID},
	{"CoustomGuide", enGlobal::KEY_CUSTOMSTART_SEGMENT, &PlayInfoData::mSegmentID},
	{"FirstFightGuide", 0, nullptr},
};
constexpr int firstFight = 5;

bool IsGuide(int kind)
{
	return kind >= 0 && kind < int(std::size(guides));
}

std::string Zone()
{
	return std::to_string(Preferences::GetInt(LocalConstKey::ZoneId, -1));
}

std::string GuideKey(int kind)
{
	return Preferences::GetText(LocalConstKey::UserUUID) + Zone() + guides[kind].word;
}

std::string InLargestUnit(int seconds, int daysText, int hoursText, int minutesText)
{
	auto text = [](int id, int number) { return Format(TextOf(id), number); };
	if (seconds >= 86400)
		return text(daysText, seconds / 86400);
	return seconds >= 3600 ? text(hoursText, seconds / 3600) : text(minutesText, seconds / 60);
}
}

void GameManager::CreateActorFromNet()
{
	if (mActor)
		mActor->Release();
	mOwnActor = EntityManager::CreateEntityCommon<Actor>({});
	mActor = mOwnActor.get();
}

void GameManager::SetPlayerPrefs(std::string_view name, std::string_view value)
{
	if (std::string key = KeyOfPlayer(name); !key.empty())
		Preferences::SetText(key, value);
}

void GameManager::SetPlayerPrefs(std::string_view name, int value)
{
	if (std::string key = KeyOfPlayer(name); !key.empty())
		Preferences::SetInt(key, value);
}

std::string GameManager::GetPlayerPrefs(std::string_view name) const
{
	const std::string key = KeyOfPlayer(name);
	return key.empty() ? "" : Preferences::GetText(key);
}

int GameManager::GetPlayerPrefsNum(std::string_view name) const
{
	const std::string key = KeyOfPlayer(name);
	return key.empty() ? 0 : Preferences::GetInt(key);
}

std::string GameManager::KeyOfPlayer(std::string_view name) const
{
	if (!mActor || !mActor->mPlayInfoData)
		return "";
	return mActor->mPlayInfoData->mUUID + Zone() + std::string(name);
}

std::string GameManager::GetGlobalstrByKey(int key)
{
	return PlayerFactory::GetInstance().GetGlobalValue(key);
}

GameManager::Cost GameManager::TimeToCost(int seconds)
{
	const PlayerFactory &prices = PlayerFactory::GetInstance();
	const bool isGold = CurrentSpecialActivity().kind == eSAT_GoldSpeedUp;
	const int currency = isGold ? 1 : 2;
	const auto &item = ItemFactory::GetInstance().GetItemOfCounter(currency);
	return {
		currency, item ? item->mSmallArtID : "", isGold ? prices.TimeToGold(seconds) : prices.TimeToDiamond(seconds)};
}

bool GameManager::CheckMoney(int kind, int amount) const
{
	if (kind < 1 || kind > 3) {
		LogWarning("未知类型");
		return false;
	}
	if (!mActor)
		return false;
	const int owned[] = {mActor->GetGold(), mActor->GetDiamond(), mActor->GetCocoaBeans()};
	return owned[kind - 1] >= amount;
}

bool GameManager::QueryFenroActivityState(int kind)
{
	return ActivityManager::GetInstance().IsActivityActive(kind);
}

bool GameManager::QueryActivityState(int kind)
{
	constexpr int leastLevel = 6;
	return QueryFenroActivityState(kind) && PlayInfoData::iCurrentLevel() >= leastLevel;
}

std::string GameManager::GetDscTimeOnLineDes(int seconds)
{
	return InLargestUnit(seconds, enLanguage::KEY_PLAYERINFO_ONLINEBYDAYS, enLanguage::KEY_PLAYERINFO_ONLINEBYHOURS,
		enLanguage::KEY_PLAYERINFO_ONLINEBYMINUTES);
}

std::string GameManager::GetDscTimeAfterDes(int seconds)
{
	return InLargestUnit(seconds, enLanguage::KEY_FIGHTTEAM_COLDTIMEDES3, enLanguage::KEY_FIGHTTEAM_COLDTIMEDES1,
		enLanguage::KEY_FIGHTTEAM_COLDTIMEDES2);
}

std::string GameManager::GetDscTimeDes(int seconds)
{
	if (seconds < 60)
		return TextOf(enLanguage::KEY_CHATINFO_SENDTIME4);
	return InLargestUnit(
		seconds, enLanguage::KEY_PLAYERINFO_DAYS, enLanguage::KEY_PLAYERINFO_HOURS, enLanguage::KEY_PLAYERINFO_MINUTES);
}

int GameManager::VersionString2Int(std::string_view version)
{
	const std::vector<std::string> parts = Split(version, '.');
	if (parts.size() < 3)
		return 0;
	return ReadInt(parts[0]) * 65536 | ReadInt(parts[1]) * 256 | (ReadInt(parts[2]) & 255);
}

bool GameManager::GetGuideOpen(int kind) const
{
	if (!IsGuide(kind) || Preferences::GetInt(GuideKey(kind), 1) == 0)
		return true;
	const Guide &guide = guides[kind];
	if (!guide.segment)
		return false;
	if (!mActor || !mActor->mPlayInfoData)
		return true;
	return (*mActor->mPlayInfoData).*guide.segment < TryReadInt(GetGlobalstrByKey(guide.segmentKey)).value_or(0);
}

void GameManager::SetGuideOpen(int kind)
{
	if (!IsGuide(kind))
		return;
	Preferences::SetInt(GuideKey(kind), 0);
	if (kind == firstFight)
		Preferences::SetInt("IsGuideFin", 1);
}
