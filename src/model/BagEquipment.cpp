// The part of BagSystem for equipment, in the bag and worn by heroes.

#include "config/ItemFactory.h"
#include "config/TankFactory.h"
#include "model/BagSystem.h"
#include "model/EquipSystem.h"
#include "model/HeroFigures.h"
#include "model/ListOrders.h"
#include "model/OwnPlayer.h"
#include "model/TankSystem.h"

#include <algorithm>

namespace {
constexpr int fitsAll = 4; // the tendency of equipment that every hero can wear

// The conditions for a search of equipment. Places count from 0 here, and from 1 in the table.
struct Wanted {
	int place;
	int tendency;
	bool orForAll = false;             // also equipment that fits all heroes
	int quality = -1;                  // -1 for any
	RecordRef<TankItemInfo> hero = {}; // the hero for whom the equipment's strength is computed

	bool Fits(const QVGame::EquipItem &row) const
	{
		return row.mEquipPart == place + 1 && (row.mEquipType == tendency || (orForAll && row.mEquipType == fitsAll)) &&
			   (quality < 0 || row.mEquipQuilty == quality);
	}
};

int StrengthOf(const ShopItemInfo &row, const RecordRef<TankItemInfo> &hero)
{
	return hero ? heroFigures::CalculateTreasureFightValue(*hero, row.mID, row.iLevel)
				: heroFigures::CalculateFightValue(ItemFactory::GetInstance().GetEquipPropertyDic(row.mID, row.iLevel));
}

EquipRef Read(const ShopItemInfo &row, const QVGame::EquipItem &equipment, const RecordRef<TankItemInfo> &hero)
{
	return EquipInfo{.mEquipID = row.mID,
		.mUUID = row.mUUID,
		.mNum = row.mOwnCount,
		.mFightValue = StrengthOf(row, hero),
		.mLevel = row.iLevel,
		.mQuilty = equipment.mEquipQuilty};
}

std::vector<EquipRef> InBag(const BagSystem &bag, const Wanted &wanted)
{
	std::vector<EquipRef> found;
	for (const ShopItemRef &row : bag.GetShopItemInfoListByShopType(GSProto::enShopItemType_Equip)) {
		const auto &equipment = ItemFactory::GetInstance().GetEquipItemByID(row->mID);
		if (equipment && wanted.Fits(*equipment))
			found.push_back(Read(*row, *equipment, wanted.hero));
	}
	return found;
}

std::vector<EquipRef> Worn(const Wanted &wanted)
{
	std::vector<EquipRef> found;
	for (const auto &hero : OwnSystem<TankSystem>()->GetHaveTankItemInfoList()) {
		const EquipRef worn = EquipSystem::GetEquipByPos(wanted.place, hero->mTankUUID);
		const auto &equipment = ItemFactory::GetInstance().GetEquipItemByID(worn ? worn->mEquipID : 0);
		if (equipment && wanted.Fits(*equipment))
			found.push_back(worn);
	}
	return found;
}

// Returns the conditions for what a hero can wear at a place; nothing when there is no such hero.
std::optional<Wanted> WantedBy(int iRoleUUID, int pos)
{
	const auto hero = TankSystem::GetTankItemInfoByUUID(iRoleUUID);
	const auto &row = TankFactory::GetInstance().GetTankItem(hero ? hero->mTankID : 0);
	return row ? std::optional(Wanted{.place = pos, .tendency = row->mTendency, .orForAll = true, .hero = hero})
			   : std::nullopt;
}

void Append(std::vector<EquipRef> &list, const std::vector<EquipRef> &more)
{
	list.insert(list.end(), more.begin(), more.end());
}
}

std::vector<EquipRef> BagSystem::GetWearEquipInfoListInBag(int iRoleUUID, int pos) const
{
	const std::optional<Wanted> wanted = WantedBy(iRoleUUID, pos);
	return wanted ? InBag(*this, *wanted) : std::vector<EquipRef>();
}

std::vector<EquipRef> BagSystem::GetWearEquipInfoList(int iRoleUUID, int pos) const
{
	const std::optional<Wanted> wanted = WantedBy(iRoleUUID, pos);
	if (!wanted)
		return {};
	std::vector<EquipRef> list = InBag(*this, *wanted);
	std::ranges::stable_sort(list, CompareEquipInfoItemInfo());
	std::vector<EquipRef> worn = Worn(*wanted);
	std::erase_if(worn, [&](const EquipRef &equipment) { return equipment->mOwnerUUID == iRoleUUID; });
	Append(list, worn);
	return list;
}

std::vector<EquipRef> BagSystem::GetMaterialEquipList(int iQulity, int pos, int tendency) const
{
	const Wanted wanted{.place = pos, .tendency = tendency, .quality = iQulity};
	std::vector<EquipRef> list = InBag(*this, wanted);
	Append(list, Worn(wanted));
	return list;
}

bool BagSystem::isHaveEquip(int iQulity, int pos, int tendency) const
{
	return !GetMaterialEquipList(iQulity, pos, tendency).empty();
}
