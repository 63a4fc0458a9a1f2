#include "config/ItemFactory.h"

#include "config/AwardList.h"
#include "config/Currencies.h"
#include "config/GameItem.h"
#include "config/ShopItemInfo.h"
#include "config/TankFactory.h"
#include "config/TextOf.h"
#include "config/Tuvo_Role_Property.h"
#include "core/BoundedInt.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "records/gs_economy.h"

#include <algorithm>

DESCRIBE(ItemFactory)

namespace {
constexpr int firstEquipment = 3001, lastEquipment = 3999;

// The awards of the battle modes, and the items that stand for them. For a chest, the caller names the item.
constexpr std::pair<int, int> battleAwards[] = {{GSProto::enPropId_KeKeDou, 1009}, {GSProto::enPropId_HuoYueDu, 1021},
	{GSProto::enPropId_Water, 2001}, {GSProto::enPropId_Chip, 1002}, {GSProto::enPropId_Activity, 1502},
	{GSProto::enPropId_Maze, 2006}, {GSProto::enPropId_Union, 2005}, {GSProto::enPropId_Exotic, 2007}};

// The names of the heroes' properties in the table "Equip".
struct PropertyName {
	std::string_view text;
	Tuvo_Role_Property property;
};
constexpr PropertyName equipPropertyConfig[] = {
	{"物理攻击增加值", Tuvo_Role_Property_Damage},
	{"MAXHP增加值", Tuvo_Role_Property_Hp},
	{"魔法攻击增加值", Tuvo_Role_Property_MagicDamage},
	{"闪避等级增加值", Tuvo_Role_Property_Dodge},
	{"护甲穿透增加值", Tuvo_Role_Property_IgnoreArmor},
	{"生命恢复增加值", Tuvo_Role_Property_LifeBack},
	{"物理防御增加值", Tuvo_Role_Property_Armor},
	{"魔抗穿透增加值", Tuvo_Role_Property_IgnoreMagicArmor},
	{"魔法防御增加值", Tuvo_Role_Property_MagicArmor},
	{"暴击等级增加值", Tuvo_Role_Property_Crit},
	{"MAXHP增加万分比", Tuvo_Role_Property_Hp_Percentage},
	{"物理攻击增加万分比", Tuvo_Role_Property_Damage_Percentage},
	{"魔法攻击增加万分比", Tuvo_Role_Property_Magic_Percentage},
	{"物理防御增加万分比", Tuvo_Role_Property_Armor_Percentage},
	{"魔法防御增加万分比", Tuvo_Role_Property_MagicArmor_Percentage},
	{"力量", Tuvo_Role_Property_Power},
	{"智力", Tuvo_Role_Property_Intelligence},
	{"敏捷", Tuvo_Role_Property_Agile},
};

const PropertyName *FindProperty(std::string_view text)
{
	auto place = std::ranges::find(equipPropertyConfig, text, &PropertyName::text);
	return place == std::end(equipPropertyConfig) ? nullptr : place;
}

// Returns the item that stands for a counter, given the counter's number in lists of awards; 0 for an unknown number.
int ItemOfAward(int number)
{
	for (const auto &[award, item] : battleAwards)
		if (award == number)
			return item;
	const Currency *currency = Currency::Of(number);
	if (!currency && number != 0) {
		const auto other = std::ranges::find(Currency::All(), number, &Currency::otherAward);
		currency = other == Currency::All().end() ? nullptr : &*other;
	}
	if (!currency || (!currency->Has(Currency::ByAward) && currency->otherAward == 0))
		return 0;
	return currency->itemOfAward ? currency->itemOfAward : currency->item;
}
}

void ItemFactory::Initlize()
{
	LoadTables(mItemDic, mEquipItemDic, mEquipLvUpItemDic);
}

const RecordRef<QVGame::ItemItem> &ItemFactory::GetItemOfCounter(int type) const
{
	const Currency *currency = Currency::Of(type);
	return GetItem(currency ? currency->item : 0);
}

int ItemFactory::ItemID2PropID(int iItemID)
{
	const Currency *currency = Currency::OfItem(iItemID);
	return currency ? currency->counter : eP_None;
}

std::string ItemFactory::GetNameByItemID(int iItemID)
{
	const auto &item = GetInstance().GetItem(iItemID);
	return item ? TextOf(item->mNameLocID) : "";
}

const RecordRef<QVGame::ItemItem> &ItemFactory::GetItem(int id, int type, int itemid) const
{
	if (type == GSProto::enAwardType_Item)
		return GetItem(id);
	if (type == GSProto::enAwardType_Tank)
		return GetItemIDByTankID(id);
	if (type == GSProto::enAwardType_Prop && id == GSProto::enPropId_Chest)
		return GetItem(itemid);
	const int item = type == GSProto::enAwardType_Prop ? ItemOfAward(id) : 0;
	if (item == 0)
		LogError(type == GSProto::enAwardType_Prop ? "未知类型---" : "未知类型"); // unknown kind
	return GetItem(item);
}

const RecordRef<QVGame::ItemItem> &ItemFactory::GetItemIDByTankID(int iTankID) const
{
	const auto &tank = TankFactory::GetInstance().GetTankItem(iTankID);
	return GetItem(tank ? tank->mItemID : 0);
}

int ItemFactory::GetEquipType(int iItemID) const
{
	const auto &item = GetItem(iItemID);
	return item ? item->mItemType : 0;
}

int ItemFactory::GetItemShowType(const ShopItemInfo &shopItemInfo) const
{
	if (shopItemInfo.mEnShopType == GSProto::enShopItemType_Equip) {
		const auto &equipment = GetEquipItemByID(shopItemInfo.mID);
		return equipment ? equipment->mItemShowType : 0;
	}
	const auto &item = GetItem(shopItemInfo.mID);
	return item ? item->mItemShowType : 0;
}

std::vector<GSProto::AwardUnit> ItemFactory::CSVStringToAwardUnitList(std::string_view s) const
{
	return ReadAwardUnits(s);
}

std::vector<GameItem> ItemFactory::CSVStringToItemList(std::string_view s) const
{
	std::vector<GameItem> items;
	for (const Award &award : ReadAwardList(s)) {
		GameItem &item = items.emplace_back();
		item.itemData = GetItem(award.id, award.type, 0);
		if (!item.itemData)
			item.equipItem = GetEquipItemByID(award.id);
		item.Count = award.value;
		item.type = award.type;
		item.propId = award.type == GSProto::enAwardType_Prop ? award.id : 0;
	}
	return items;
}

std::vector<ShopItemInfo> ItemFactory::CSVStringToShopItemList(std::string_view s) const
{
	std::vector<ShopItemInfo> rows;
	for (const GSProto::AwardUnit &unit : CSVStringToAwardUnitList(s))
		if (std::optional<ShopItemInfo> row = GetShopItemInfo(unit))
			rows.push_back(std::move(*row));
	return rows;
}

std::optional<ShopItemInfo> ItemFactory::GetShopItemInfo(const GSProto::AwardUnit &unit) const
{
	int kind = GSProto::enShopItemType_Item, id = unit.iId;
	if (unit.iType == GSProto::enAwardType_Prop) {
		const auto &item = GetItem(unit.iId, GSProto::enAwardType_Prop, 0);
		if (!item)
			return {};
		id = item->mID;
	} else if (unit.iType == GSProto::enAwardType_Item && unit.iId >= firstEquipment && unit.iId <= lastEquipment) {
		kind = GSProto::enShopItemType_Equip;
	} else if (unit.iType == GSProto::enAwardType_Tank) {
		kind = GSProto::enShopItemType_Tank;
	} else if (unit.iType == GSProto::enAwardType_Element) {
		kind = GSProto::enShopItemType_Element;
	}
	ShopItemInfo row;
	row.mID = id;
	row.mOwnCount = unit.iVal;
	row.mEnShopType = kind;
	return row;
}

std::vector<ShopItemInfo> ItemFactory::ShopItemsOf(const std::vector<RecordRef<GSProto::AwardUnit>> &awards) const
{
	std::vector<ShopItemInfo> rows;
	for (const auto &award : awards)
		if (std::optional<ShopItemInfo> row = GetShopItemInfo(*award))
			rows.push_back(std::move(*row));
	return rows;
}

// Equipment shows its level from 0, while the server counts from 1.
std::vector<ShopItemInfo> ItemFactory::ShopItemsOf(const std::vector<RecordRef<GSProto::ItemInfo>> &items) const
{
	std::vector<ShopItemInfo> rows;
	for (const auto &item : items)
		if (std::optional<ShopItemInfo> row =
				GetShopItemInfo({.iType = GSProto::enAwardType_Item, .iId = item->iItemID, .iVal = item->iCount})) {
			row->iLevel = std::max(BoundedInt(item->iLevel - 1.0), 0);
			rows.push_back(std::move(*row));
		}
	return rows;
}

const RecordRef<QVGame::EquipLvUpItem> &ItemFactory::GetEquipLvUpItem(int iQulity, int iLevel) const
{
	return mEquipLvUpItemDic.FindFirst(
		[&](const auto &item) { return item.mEquipQuilty == iQulity && item.mEquipLevel == iLevel; });
}

int ItemFactory::GetCurrentExpByTotalExp(int iTotalExp, int iQulity, int iLevel) const
{
	for (const auto &item : mEquipLvUpItemDic.Rows())
		if (item->mEquipQuilty == iQulity && item->mEquipLevel >= 2 && item->mEquipLevel <= iLevel)
			iTotalExp = BoundedInt(double(iTotalExp) - item->mEquipNeedExp);
	return iTotalExp;
}

std::map<int, int> ItemFactory::GetEquipPropertyDic(int iEquipID, int iLevel) const
{
	std::map<int, int> properties;
	if (const auto &item = GetEquipItemByID(iEquipID))
		for (const std::string *text :
			{&item->mEquipProperty1, &item->mEquipProperty2, &item->mEquipProperty3, &item->mEquipProperty4})
			addProperty(properties, *text, iLevel * 0.1f + 1);
	return properties;
}

void ItemFactory::addProperty(std::map<int, int> &dic, std::string_view strProperty, float factor)
{
	const std::vector<std::string> parts = Split(strProperty, '#');
	if (const PropertyName *known = parts.size() >= 2 ? FindProperty(parts[0]) : nullptr)
		dic[known->property] += int(TryReadInt(parts[1]).value_or(0) * factor);
}

int ItemFactory::GetRobotPropertyEnum(std::string_view strRobotProperty)
{
	const PropertyName *known = FindProperty(strRobotProperty);
	return known ? known->property : Tuvo_Role_Property_Power;
}

int ItemFactory::GetPropertyEnumByStr(std::string_view strProperty)
{
	const PropertyName *known = FindProperty(strProperty);
	return known ? known->property : Tuvo_Role_Property_Hp;
}
