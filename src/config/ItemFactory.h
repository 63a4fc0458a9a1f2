#pragma once

#include "config/TableOwner.h"
#include "core/QVMonoSignleton.h"
#include "records/gs_shared.h"
#include "records/qv_shop.h"

#include <map>
#include <optional>
#include <string_view>

struct GameItem;
struct ShopItemInfo; // the row of a list; GSProto has a record of the same name

// The tables of items and of pieces of equipment. Also finds the items that lists of awards (see AwardList.h) stand
// for.
class ItemFactory : public QVMonoSignleton<ItemFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::ItemItem> &GetItem(int iID) const { return mItemDic.Find(iID); }
	// Returns the item that stands for a counter of the board, with its name and picture; null when there is none.
	const RecordRef<QVGame::ItemItem> &GetItemOfCounter(int type) const;
	// Returns the counter that an item stands for; -1 when there is none.
	static int ItemID2PropID(int iItemID);
	// Returns the item that stands for an award: `id` and `type` are the award's; for a chest, `itemid` names the item.
	const RecordRef<QVGame::ItemItem> &GetItem(int id, int type, int itemid) const;
	const RecordRef<QVGame::ItemItem> &GetItemIDByTankID(int iTankID) const;
	// Returns the kind of an item (GSProto::enItemType); 0 when there is no such item.
	int GetEquipType(int iItemID) const;
	// Returns the kind of a row's item or equipment, by which the screens sort the bag and the shop.
	int GetItemShowType(const ::ShopItemInfo &shopItemInfo) const;

	// Return the name of an item or element; empty when it has none. Names of elements are English in every language.
	// They come from model/ElementNames.cpp, as elements may have a name for each festival.
	static std::string GetNameByItemID(int iItemID);
	static std::string GetNameByElementID(int iElementID);

	// Read a list of awards in three forms: as records of the server, with the amounts of equal things added up; as
	// pictures with numbers; and as cells of the bag and the shop.
	std::vector<GSProto::AwardUnit> CSVStringToAwardUnitList(std::string_view s) const;
	std::vector<GameItem> CSVStringToItemList(std::string_view s) const;
	std::vector<::ShopItemInfo> CSVStringToShopItemList(std::string_view s) const;
	// Returns the cell for one award; nothing for a counter without an item.
	std::optional<::ShopItemInfo> GetShopItemInfo(const GSProto::AwardUnit &unit) const;
	std::vector<::ShopItemInfo> ShopItemsOf(const std::vector<RecordRef<GSProto::AwardUnit>> &awards) const;
	std::vector<::ShopItemInfo> ShopItemsOf(const std::vector<RecordRef<GSProto::ItemInfo>> &items) const;

	// The equipment of heroes.
	const RecordRef<QVGame::EquipItem> &GetEquipItemByID(int iEquipID) const { return mEquipItemDic.Find(iEquipID); }
	const std::vector<RecordRef<QVGame::EquipItem>> &GetEquipItemDic() const { return mEquipItemDic.Rows(); }
	const RecordRef<QVGame::EquipLvUpItem> &GetEquipLvUpItem(int iQulity, int iLevel) const;
	int GetCurrentExpByTotalExp(int iTotalExp, int iQulity, int iLevel) const;
	// Returns what a piece of equipment of that level adds to a hero, by Tuvo_Role_Property.
	std::map<int, int> GetEquipPropertyDic(int iEquipID, int iLevel) const;
	// Adds one property as the tables write it, its name and a number: "力量#10". Unknown properties add nothing.
	static void addProperty(std::map<int, int> &dic, std::string_view strProperty, float factor = 1);
	// Return the property with a name. For an unknown name, the first returns the power, and the second the health.
	static int GetRobotPropertyEnum(std::string_view strRobotProperty);
	static int GetPropertyEnumByStr(std::string_view strProperty);

private:
	ConfigTable<QVGame::Item> mItemDic;
	ConfigTable<QVGame::Equip> mEquipItemDic;
	ConfigTable<QVGame::EquipLvUp> mEquipLvUpItemDic;

	DESCRIBED(ItemFactory, Component)
};
