#include "model/TankItemInfo.h"

#include "config/PlayerFactory.h"
#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "config/Tuvo_Role_Property.h"
#include "core/LocalConstKey.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "garden/ElementFactory.h"
#include "model/OwnPlayer.h"

#include <iterator>

namespace {
// The numbers of the texts for race, tendency and position in a fight.
constexpr int raceType[] = {2393, 2394, 2395, 2396, 2397, 2398};
constexpr int tendency[] = {2399, 2401, 2400};
constexpr int property_Job[] = {1192, 1193, 1194, 1195, 1196, 1197};
constexpr const char *tendency_Icon[] = {"ic_shuxing_STR", "ic_shuxing_AGI", "ic_shuxing_INT"};

template <std::size_t Size>
std::string TextAt(const int (&texts)[Size], int place)
{
	return place >= 0 && place < int(Size) ? TextOf(texts[place]) : "";
}

// Returns the property that a percentage raises.
int RaisedBy(int property)
{
	switch (property) {
	case Tuvo_Role_Property_Hp_Percentage:
		return Tuvo_Role_Property_Hp;
	case Tuvo_Role_Property_Damage_Percentage:
		return Tuvo_Role_Property_Damage;
	case Tuvo_Role_Property_Magic_Percentage:
		return Tuvo_Role_Property_MagicDamage;
	case Tuvo_Role_Property_Armor_Percentage:
		return Tuvo_Role_Property_Armor;
	case Tuvo_Role_Property_MagicArmor_Percentage:
		return Tuvo_Role_Property_MagicArmor;
	default:
		return -1;
	}
}

int Find(const TankItemInfo::Properties &properties, int property)
{
	const auto place = properties.find(property);
	return place == properties.end() ? 0 : place->second;
}

enum CostPart { CostGold, CostChips };
// Returns the price of the next level, in gold or in the hero's chips; nothing when the hero cannot be raised.
std::optional<int> CostOfNextLevel(const TankItemInfo &hero, CostPart part)
{
	if (!hero.mIsGet || hero.IsMaxLevel())
		return {};
	const auto &row = TankFactory::GetInstance().GetPropLvUpItemByLevel(hero.iHealthLv(), hero.iCurQuilty);
	const std::vector<std::string> cost = Split(row ? row->mUpLevelCost : "", '#');
	return part < int(cost.size()) ? TryReadInt(cost[part]) : std::nullopt;
}
}

int TankItemInfo::GetTuvo_Role_Property(int property) const
{
	return Find(mTuvo_Role_Property, property);
}

int TankItemInfo::GetTuvo_Role_Tendency() const
{
	const auto &row = TankFactory::GetInstance().GetTankItem(mTankID);
	return row ? row->mTendency : Tuvo_Role_Tendency_Power;
}

void TankItemInfo::CalculateProperty(int property)
{
	const int value = ValueOf(property);
	if (value > 0)
		mTuvo_Role_Property[property] = value;
	const int raised = RaisedBy(property);
	if (const int base = raised < 0 ? 0 : ValueOf(raised); base > 0)
		mTuvo_Role_Property[raised] = int(float(base) * (1 + float(value) * 0.0001f));
}

int TankItemInfo::ValueOf(int property) const
{
	const int added = Find(mTuvo_Role_AddProperty, property);
	const auto &row = TankFactory::GetInstance().GetTankItem(mTankID);
	if (!row)
		return added;
	const auto &worker =
		ElementFactory::GetInstance().ElementItem(mTuvoList.empty() ? 0 : mTuvoList.front()->iSpriteID);
	auto grown = [&](int own, int ofWorker, const std::string &growth) {
		return added + (worker ? ofWorker : 0) + own + (iFightLv() - 1) * GetUpgrageValueByQuality(growth, iCurQuilty) +
			   GetAdvancedValue(row->mAdvancedUp, property) * (iCurQuilty - row->mQuilty);
	};
	const int power = GetTuvo_Role_Property(Tuvo_Role_Property_Power);
	const int agile = GetTuvo_Role_Property(Tuvo_Role_Property_Agile);
	const int intelligence = GetTuvo_Role_Property(Tuvo_Role_Property_Intelligence);
	const int kind = GetTuvo_Role_Tendency();
	switch (property) {
	case Tuvo_Role_Property_Power:
		return grown(row->mPower, worker ? worker->mPower : 0, row->mPowerUp);
	case Tuvo_Role_Property_Agile:
		return grown(row->mAgile, worker ? worker->mAgile : 0, row->mAgileUp);
	case Tuvo_Role_Property_Intelligence:
		return grown(row->mIntelligence, worker ? worker->mIntelligence : 0, row->mIntelligenceUp);
	case Tuvo_Role_Property_Hp:
		return kind >= Tuvo_Role_Tendency_Power && kind <= Tuvo_Role_Tendency_Intelligence
				   ? added + row->mHp + 40 * power
				   : added;
	case Tuvo_Role_Property_Damage:
		switch (kind) {
		case Tuvo_Role_Tendency_Power:
			return added + row->mAttack + power + 2 * agile;
		case Tuvo_Role_Tendency_Agile:
			return added + row->mAttack + 3 * agile;
		case Tuvo_Role_Tendency_Intelligence:
			return added + row->mAttack + intelligence + 2 * agile;
		default:
			return added;
		}
	case Tuvo_Role_Property_MagicDamage:
		return added + row->mMagic + 3 * intelligence;
	case Tuvo_Role_Property_Armor:
		return added + row->mArmor + agile;
	case Tuvo_Role_Property_MagicArmor:
		return added + row->mMagicArmor + intelligence;
	default:
		return added;
	}
}

int TankItemInfo::GetUpgrageValueByQuality(std::string_view strUpPropertyXml, int iQuality)
{
	return GetAdvancedValue(strUpPropertyXml, iQuality - 1);
}

int TankItemInfo::GetAdvancedValue(std::string_view strAdvancedXml, int index)
{
	const std::vector<std::string> numbers = Split(strAdvancedXml, '#');
	return index >= 0 && index < int(numbers.size()) ? TryReadInt(numbers[index]).value_or(0) : 0;
}

TankItemInfo::Properties TankItemInfo::CompareRole_Property_List(
	const Properties &oldProperty, const Properties &newProperty)
{
	Properties changes;
	for (int property = 0; property <= Tuvo_Role_Property_LifeBack; property++)
		if (const int change = Find(newProperty, property) - Find(oldProperty, property); change != 0)
			changes[property] = change;
	return changes;
}

void TankItemInfo::Property_ListBaseFiltrate(Properties &properties)
{
	std::erase_if(properties, [](const auto &entry) { return entry.first > Tuvo_Role_Property_Intelligence; });
}

std::string TankItemInfo::GetTuvo_Role_Race(int iTankID)
{
	const auto &row = TankFactory::GetInstance().GetTankItem(iTankID);
	return row ? TextAt(raceType, row->mRaceType - 1) : "";
}

std::string TankItemInfo::GetTuvo_Role_TendencyDes(int iTankID)
{
	const auto &row = TankFactory::GetInstance().GetTankItem(iTankID);
	return row ? TextAt(tendency, row->mTendency - 1) : "";
}

std::string TankItemInfo::GetTuvo_Role_Job(int iTankID)
{
	const auto &row = TankFactory::GetInstance().GetTankItem(iTankID);
	return row ? TextAt(property_Job, row->mPositioningShow) : "";
}

std::string TankItemInfo::GetTuvo_Role_Responsibility(int iTankID)
{
	const auto &row = TankFactory::GetInstance().GetTankItem(iTankID);
	return row ? TextOf(row->mResponsibility) : "";
}

std::string TankItemInfo::GetTuvo_Role_TendencyIcon() const
{
	const std::size_t place = GetTuvo_Role_Tendency() - 1;
	return place < std::size(tendency_Icon) ? tendency_Icon[place] : "";
}

bool TankItemInfo::IsMaxLevel() const
{
	return TryReadInt(PlayerFactory::GetInstance().GetGlobalValue(enGlobal::KEY_CARD_MAX_PROPLEVEL)) == iHealthLv();
}

bool TankItemInfo::IsHeroCanUpgradeForChip() const
{
	const std::optional<int> chips = CostOfNextLevel(*this, CostChips);
	return chips && iHeroChip >= *chips;
}

bool TankItemInfo::IsHeroCanUpgradeForGold() const
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	const std::optional<int> gold = CostOfNextLevel(*this, CostGold);
	return profile && gold && profile->mGold >= *gold;
}

int TankItemInfo::SkillUpRedType() const
{
	const std::string told =
		Preferences::GetText(LocalConstKey::UserUUID) + "_isOnceRedTip_" + std::to_string(mTankUUID);
	return IsHeroCanUpgradeForChip() && Preferences::GetText(told, "false") == "false";
}

std::pair<int, int> TankItemInfo::UpskillInfo() const
{
	const auto &row = TankFactory::GetInstance().GetPropLvUpItemByLevel(iFightLv(), iCurQuilty);
	const std::string cost = !row ? "" : mTag == Type_Card_Skill ? row->mUpSkillLevelCost : row->mUpLevelCost;
	return {iHeroChip, GetAdvancedValue(cost, 1)};
}
