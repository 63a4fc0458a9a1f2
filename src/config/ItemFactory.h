#pragma once

#include "config/TableOwner.h"
#include "core/QVMonoSignleton.h"
#include "records/gs_shared.h"
#include "records/qv_shop.h"

#include <map>
#include <optional>
#include <string_view>

struct GameItem;
struct ShopItemInfo; // the game's; GSProto has a record of that name

// The items and pieces of equipment, and what the lists of awards (see AwardList.h) mean in them.
class ItemFactory : public QVMonoSignleton<ItemFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::ItemItem> &GetItem(int iID) const { return mItemDic.Find(iID); }
	// The item that stands for a counter of the board, with its name and picture; none when there is no such item.
	const RecordRef<QVGame::ItemItem> &GetItemOfCounter(int type) const;
	// The counter that an item stands for; -1 when there is none.
	static int ItemID2PropID(int iItemID);
	// The item that stands for an award of that kind.
	const RecordRef<QVGame::ItemItem> &GetItem(int id, int type, int itemid) const;
	const RecordRef<QVGame::ItemItem> &GetItemIDByTankID(int iTankID) const;
	// Its kind (GSProto::enItemType); 0 when there is no such item.
	int GetEquipType(int iItemID) const;
	// The kind of a row of the bag or the shop, by which the screens sort: of the item, or of the piece of equipment.
	int GetItemShowType(const ::ShopItemInfo &shopItemInfo) const;

	// Names, empty for what has none. That of an element is English, whoever plays; it stands in
	// model/ElementNames.cpp, for elements may have a name for each festival.
	static std::string GetNameByItemID(int iItemID);
	static std::string GetNameByElementID(int iElementID);

	// Three ways to read a list of awards: as records of the server, with equal things added up; for pictures with
	// numbers; and for the cells of bag and shop.
	std::vector<GSProto::AwardUnit> CSVStringToAwardUnitList(std::string_view s) const;
	std::vector<GameItem> CSVStringToItemList(std::string_view s) const;
	std::vector<::ShopItemInfo> CSVStringToShopItemList(std::string_view s) const;
	// One award for such a cell; none for a counter without an item.
	std::optional<::ShopItemInfo> GetShopItemInfo(const GSProto::AwardUnit &unit) const;
	std::vector<::ShopItemInfo> ShopItemsOf(const std::vector<RecordRef<GSProto::AwardUnit>> &awards) const;
	std::vector<::ShopItemInfo> ShopItemsOf(const std::vector<RecordRef<GSProto::ItemInfo>> &items) const;

	// Equipment of the heroes.
	const RecordRef<QVGame::EquipItem> &GetEquipItemByID(int iEquipID) const { return mEquipItemDic.Find(iEquipID); }
	const std::vector<RecordRef<QVGame::EquipItem>> &GetEquipItemDic() const { return mEquipItemDic.Rows(); }
	const RecordRef<QVGame::EquipLvUpItem> &GetEquipLvUpItem(int iQulity, int iLevel) const;
	int GetCurrentExpByTotalExp(int iTotalExp, int iQulity, int iLevel) const;
	// What a piece of that level adds to a hero, by Tuvo_Role_Property.
	std::map<int, int> GetEquipPropertyDic(int iEquipID, int iLevel) const;
	// Adds one such property as the tables write it, its name and a number: "力量#10". Unknown ones add nothing.
	static void addProperty(std::map<int, int> &dic, std::string_view strProperty, float factor = 1);
	// The property of a name. For an unknown name the first one returns the power, and the second one the health.
	static int GetRobotPropertyEnum(std::string_view strRobotProperty);
	static int GetPropertyEnumByStr(std::string_view strProperty);

private:
	ConfigTable<QVGame::Item> mItemDic;
	ConfigTable<QVGame::Equip> mEquipItemDic;
	ConfigTable<QVGame::EquipLvUp> mEquipLvUpItemDic;

	DESCRIBED(ItemFactory, Component)
};
