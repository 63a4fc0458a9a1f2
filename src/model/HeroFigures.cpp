#include "model/HeroFigures.h"

#include "config/GameTool.h"
#include "config/ItemFactory.h"
#include "config/PlayerFactory.h"
#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "config/Tuvo_Role_Property.h"
#include "core/NumberLists.h"
#include "engine/Random.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "garden/OpenMap.h"
#include "garden/PlayerMap.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"
#include "records/gs_board.h"

#include <algorithm>

namespace {
constexpr std::pair<Tuvo_Role_Property, float> weights[] = {
	{Tuvo_Role_Property_Hp, 0.05f},
	{Tuvo_Role_Property_Damage, 0.75f},
	{Tuvo_Role_Property_MagicDamage, 0.75f},
	{Tuvo_Role_Property_Armor, 0.5f},
	{Tuvo_Role_Property_MagicArmor, 0.5f},
	{Tuvo_Role_Property_IgnoreArmor, 0.5f},
	{Tuvo_Role_Property_IgnoreMagicArmor, 0.5f},
	{Tuvo_Role_Property_LifeBack, 0.5f},
};

// Returns the player's heroes; null before the login.
Ref<TankSystem> Heroes()
{
	return OwnProfile() ? OwnSystem<TankSystem>() : nullptr;
}

using WorkerRef = RecordRef<GSProto::stTuvo>;

// Returns the workers on the open map.
std::vector<WorkerRef> Workers()
{
	const std::shared_ptr<PlayerMap> map = OpenMap::Get();
	return map ? map->tuvos : std::vector<WorkerRef>();
}

WorkerRef FindWorker(int uid)
{
	for (const WorkerRef &worker : Workers())
		if (worker->iUID == uid)
			return worker;
	return {};
}

int Property(const std::map<int, int> &properties, int which)
{
	auto place = properties.find(which);
	return place == properties.end() ? 0 : place->second;
}

// Returns the level of a skill for a hero: the number of the stage that holds the hero's level, or 0 when none does.
// Stages are written "name#lowest level#highest level", joined by "|".
int SkillLevel(std::string_view stages, int heroLevel)
{
	int level = 0;
	for (const std::string &stage : Split(stages, '|')) {
		level++;
		const std::vector<std::string> parts = Split(stage, '#');
		if (parts.size() >= 3 && ReadInt(parts[1]) <= heroLevel && heroLevel <= ReadInt(parts[2]))
			return level;
	}
	return 0;
}

float SkillFactor(const QVGame::TankItem &hero, int heroLevel)
{
	int open = 0, total = 0;
	for (const std::string *skill : {&hero.mSuperSkill, &hero.mSkill1, &hero.mSkill2, &hero.mNewPassiveSkill1}) {
		const int level = SkillLevel(*skill, heroLevel);
		open += level > 0;
		total += level;
	}
	return open * 0.2f + (total - open) * 0.05f;
}

// Returns the strength of a hero after computing all his properties again.
int FromScratch(TankItemInfo hero)
{
	hero.mTuvo_Role_Property.clear();
	for (int property = 0; property < Tuvo_Role_Property_Max; property++)
		hero.CalculateProperty(property);
	return heroFigures::CalculateFightValue(hero.mTuvo_Role_Property, &hero);
}
}

std::string heroFigures::DescribeProperties(const std::map<int, int> &propertyDic)
{
	constexpr int names = 61910; // the first text; the number of the property is added
	std::string lines;
	for (auto [property, value] : propertyDic) {
		const std::string name = TextOf(names + property);
		const bool isShare = property >= Tuvo_Role_Property_Hp_Percentage;
		lines += (lines.empty() ? "" : "\n") + name + " " + (isShare ? ToText(value / 100.f) + " %" : ToText(value));
	}
	return lines;
}

int heroFigures::CalculateFightValue(const std::map<int, int> &propertyDic, const TankItemInfo *tankItemInfo)
{
	float value = 0;
	for (auto [property, weight] : weights)
		value += Property(propertyDic, property) * weight;
	value *= 1 + Property(propertyDic, Tuvo_Role_Property_Dodge) * 0.0001f;
	value *= 1 + Property(propertyDic, Tuvo_Role_Property_Crit) * 0.0001f;
	if (tankItemInfo)
		if (const auto &hero = TankFactory::GetInstance().GetTankItem(tankItemInfo->mTankID))
			value *= 1 + SkillFactor(*hero, tankItemInfo->iFightLv());
	return int(value);
}

int heroFigures::CalculateTreasureFightValue(const TankItemInfo &hero, int equipID, int level)
{
	std::map<int, int> equipped = hero.mTuvo_Role_Property;
	for (auto [property, value] : ItemFactory::GetInstance().GetEquipPropertyDic(equipID, level))
		equipped[property] += value;
	return CalculateFightValue(equipped, &hero) - CalculateFightValue(hero.mTuvo_Role_Property, &hero);
}

int heroFigures::CalculateTotleFightValue(const std::vector<RecordRef<TankItemInfo>> &heroes)
{
	int value = 0;
	for (const auto &hero : heroes)
		value += CalculateFightValue(hero->mTuvo_Role_Property, &*hero);
	return value;
}

int heroFigures::CalculateFightValue(const TankItemInfo &hero, int quality)
{
	TankItemInfo other = hero;
	other.iCurQuilty = quality;
	return FromScratch(std::move(other));
}

int heroFigures::RobotFightValue(int tankID, int level, const std::vector<std::string> &extra)
{
	const auto &row = TankFactory::GetInstance().GetTankItem(tankID);
	if (!row)
		return 0;
	TankItemInfo robot{.mTankID = tankID, .iCurQuilty = row->mQuilty, .iPropLevel = level};
	for (const std::string &property : extra)
		ItemFactory::addProperty(robot.mTuvo_Role_AddProperty, property);
	return FromScratch(std::move(robot));
}

int heroFigures::GetArenaRankByScore(int score)
{
	const auto &level = PlayerFactory::GetInstance().GetSeasonPointLevelItemByScore(score);
	if (!level)
		return 0;
	const std::vector<int> range = Global::SplitToIntArray(level->mSeasonRankNum, '#');
	return range.empty() ? 0 : RandomInt(range.front(), range.back() + 1);
}

int heroFigures::GetResetTimeNeedDiamond(int s)
{
	const int price = TryReadInt(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_COST_CRYSTALL)).value_or(0);
	return s <= 0 ? 0 : price * ((s - 1) / 3600 + 1);
}

bool heroFigures::IsCanAddHero()
{
	return !Heroes() || AddHeroNum() > 0;
}

bool heroFigures::IsCanAddTuvo()
{
	return !Heroes() || AddTuvoNum() > 0;
}

int heroFigures::AddHeroNum()
{
	Ref<TankSystem> heroes = Heroes();
	return heroes ? OwnProfile()->mHeroBagNum - int(heroes->GetHaveTankItemInfoList().size()) : 0;
}

int heroFigures::AddTuvoNum()
{
	if (!Heroes())
		return 0;
	return OwnProfile()->mTuvoBagNum - int(Workers().size());
}

RecordRef<TankItemInfo> heroFigures::GetTankItemInfoByTuvoUUID(int uid)
{
	const WorkerRef worker = FindWorker(uid);
	return worker && worker->iEquippedHeroID > 0 ? TankSystem::GetTankItemInfoByUUID(worker->iEquippedHeroID)
												 : RecordRef<TankItemInfo>();
}

bool heroFigures::IsRoleAdvanceTuvoTip(int uid)
{
	const WorkerRef one = FindWorker(uid);
	const std::vector<WorkerRef> workers = Workers();
	const auto highest = TryReadInt(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_TUVO_QULITY));
	if (!one || (highest && ElementFactory::GetInstance().KindItem(one->iBlockID).mBlockLv >= *highest))
		return false;
	return std::ranges::count_if(workers, [&one](const WorkerRef &other) {
		return other != one && other->iEquippedHeroID <= 0 && other->iBlockID == one->iBlockID;
	}) >= 2;
}

std::string heroFigures::GetHeroQualityBg(int quality)
{
	const auto &item = TankFactory::GetInstance().GetQualityLvUpItemByQuality(quality);
	return "bg_item_lv" + std::to_string(item ? item->mQualityHead : 1);
}

std::string heroFigures::GetQualityBgName(int quality)
{
	const auto &item = TankFactory::GetInstance().GetQualityLvUpItemByQuality(quality);
	return item ? item->mBgName : "";
}

std::string heroFigures::GetQualityGemIcon(int quality)
{
	const auto &item = TankFactory::GetInstance().GetQualityLvUpItemByQuality(quality);
	return item ? item->mBgGem : "";
}

int heroFigures::GetHeroStarNum(int quality)
{
	const auto &item = TankFactory::GetInstance().GetQualityLvUpItemByQuality(quality);
	return item ? item->mStarNum : 0;
}

std::string heroFigures::GetQualityName(int quality)
{
	constexpr int firstName = 1771, highest = 9;
	if (quality < 1 || quality > highest)
		return "";
	return TextOf(firstName + (quality - 1) / 2) + (quality % 2 == 0 ? "+" : "");
}

Color heroFigures::GetQualityColor(int quality)
{
	const auto &item = TankFactory::GetInstance().GetQualityLvUpItemByQuality(quality);
	return GameTool::GetItemQualityColor(item ? item->mQualityHead : 1);
}

std::string heroFigures::GetHeroLevelBg(int level)
{
	return GetItemQualityBg(std::clamp((level - 1) / 10 + 1, 1, 6));
}

std::string heroFigures::GetEquipTypeDes(int tendency, int part)
{
	constexpr int first = 61800, tendencies = 4, parts = 2;
	const bool isKnown = tendency >= 1 && tendency <= tendencies && part >= 1 && part <= parts;
	return isKnown ? TextOf(first + (tendency - 1) * parts + part - 1) : "";
}
