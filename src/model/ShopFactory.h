#pragma once

#include "config/TableOwner.h"
#include "engine/Handler.h"
#include "engine/OrderedMap.h"
#include "garden/BoardCounters.h"
#include "records/gs_shared.h"
#include "records/qv_shop.h"

#include <string>
#include <string_view>
#include <vector>

// A change for the player, of which one field is set: only offers that this change may have made due are considered.
// All fields are -1 for any offer.
struct GiftFilter {
	int iFiltrateLevel = -1;         // the new level on the home map
	int iFiltrateInstanceLevel = -1; // the new level on the instance map
	int iFiltrateElementID = -1;     // the element that was found

	bool operator==(const GiftFilter &) const = default;
};

// What a row of the table "Store" sells, by its mType: diamonds, packs of things, gifts in the market, the month card
// or a festival's pass.
enum StoreKind { DiamondPack = 0, ThingsPack = 1, MarketGift = 3, CardOrPass = 5 };

// The tables of everything that is for sale: for the game's currencies, for real money, and in the market. It also
// gives things to the player (AddResource), and takes them (RemoveResource). Purchases are deals of the Ledger.
class ShopFactory : public TableOwner<ShopFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::ShopItem> &GetShopItem(int iID) const { return mShopItemDic.Find(iID); }
	const std::vector<RecordRef<QVGame::ShopItem>> &GetAllShopItemList() const { return mShopItemDic.Rows(); }
	// Return the first row that sells this item, among all rows or those of one kind (GSProto::enShopItemType).
	const RecordRef<QVGame::ShopItem> &GetShopItemByItemID(int iItemID) const;
	const RecordRef<QVGame::ShopItem> &GetShopItemByItemID(int iItemID, int enType) const;
	const RecordRef<QVGame::DiamondToGoldItem> &GetDiamondToGoldItem(int iID) const
	{
		return mDiamondToGoldItemDic.Find(iID);
	}
	const std::vector<RecordRef<QVGame::DiamondToGoldItem>> &GetAllDiamondToGoldItemList() const
	{
		return mDiamondToGoldItemDic.Rows();
	}
	// Returns a stall of the market by its kind, from 0.
	const RecordRef<QVGame::FenroMaketItem> &GetFenroMaketItemByType(int type) const
	{
		return mFenroMaketItemDic.Find(type + 1);
	}
	// Returns the cell for a slot of a stall, from 1, as marketGoods reads it; empty when there is no such slot.
	static std::string GetFenroMaketCell(QVGame::FenroMaketItem &stall, int slot);
	// Returns what is sold for real money under a product's name. The last part of the name is enough.
	RecordRef<QVGame::StoreItem> GetStoreItem(std::string_view strKey) const;
	std::vector<RecordRef<QVGame::StoreItem>> GetAllStoreItemList() const;
	float StoreProductPrice(std::string_view strProductID) const;
	// Return the last part of a product's name, and its whole name in this build. The tables may have an older name.
	static std::string productIDToShort(std::string_view productID);
	static std::string productIDToStore(std::string productID);
	static std::string GetStrMonetarySprite(int enType);
	// Returns the price in diamonds of opening a chest now that would otherwise take this many seconds.
	static int GetNeedDiamondValue(int iChestLeftSec);

	// Returns whether the player has come far enough for a pack, see GiftCondition.
	static bool CheckCondition(std::string_view strCondition, const GiftFilter &filter = {});
	// Returns whether a pack is still on offer; some are for a limited time.
	static bool CheckGiftStoreTime(const std::string &strID);
	static int GiftLeftTime(const std::string &strID); // seconds; also 0 for a pack without a time limit
	// Returns the packs whose conditions are met, and which the player has not bought.
	std::vector<RecordRef<QVGame::StoreItem>> GetCompleteConditionsStoreGift(const GiftFilter &filter) const;
	// Show the packs that are due when the player reaches a level, on the home or the instance map, or finds a new
	// element.
	void CheckLevelGift(int iLevel, bool isMain) const;
	void CheckNewElementStoreGift(int iElementID) const;
	// Shows one of the packs that are on offer. Does so only at the first call on a day, when the player comes home.
	void OfferOfTheDay() const;

	// Gives a list of things to the player, and makes their icons fly from a place on the screen: counters go up, and
	// elements go into the reward bubble while a window is open (UIBubblesScript). Returns false when the list has
	// neither. For isOwed, see Ledger::GiveDiamonds.
	static bool AddResource(const std::vector<GSProto::AwardUnit> &awardUnitList, Vec3 pos, bool isOwed = false);
	// Gives one thing that a counter counts, without an icon. Returns the counter, or eP_None for anything else.
	static ePropId AddToCounter(const GSProto::AwardUnit &award, bool isOwed = false);
	// Set by a screen that shows how elements arrive. Gives them to the board, or returns false.
	inline static bool (*bringElements)(int element, int count, Vec3 from) = nullptr;
	// Set by the board. Makes elements float where the player looks, or returns false while no board is ready.
	inline static bool (*floatElements)(const std::vector<GSProto::AwardUnit> &elements) = nullptr;
	// Takes all things of a list, or none. If some are missing, the player is told so, or offered them. The handler is
	// called at once or later, and gets whether the things were taken.
	static void RemoveResource(
		const std::vector<GSProto::AwardUnit> &awardUnitList, Handler<bool> removeResourceEvent = {});
	// Returns the price in diamonds of gold that the player lacks.
	static int DiamondsForGold(int gold);

	// Show an amount that flies to its counter, from a place on the screen or from one on the board.
	static void NotifyUIPropChanged(ePropId type, int value, Vec3 pos);
	static void NotifyUIPropChangedByCampsite(ePropId type, int value, Vec3 pos);

private:
	static void CheckGift(const std::vector<RecordRef<QVGame::StoreItem>> &storeItemList);
	static void SetGiftRed(const QVGame::StoreItem &row);

	ConfigTable<QVGame::Shop> mShopItemDic;
	OrderedMap<std::string, RecordRef<QVGame::StoreItem>> mStoreItemDic; // by the last part of the product's name
	ConfigTable<QVGame::DiamondToGold> mDiamondToGoldItemDic;
	ConfigTable<QVGame::FenroMaket> mFenroMaketItemDic;
};
