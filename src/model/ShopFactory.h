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

// What has just changed for the player; -1 for all else. Then only those offers count that this change may have made
// due.
struct GiftFilter {
	int iFiltrateLevel = -1; // of the home map, and of the instance map
	int iFiltrateInstanceLevel = -1;
	int iFiltrateElementID = -1;

	bool operator==(const GiftFilter &) const = default;
};

// What a row of the table Store sells, by its mType: diamonds, packs of things, gifts on the market, the month card or
// a festival's pass.
enum StoreKind { DiamondPack = 0, ThingsPack = 1, MarketGift = 3, CardOrPass = 5 };

// What is for sale: for the game's own money, for real money, and on the market. And the till: whatever the player is
// given, on any screen, goes through AddResource. What he pays for something is a deal of the Ledger.
class ShopFactory : public TableOwner<ShopFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::ShopItem> &GetShopItem(int iID) const { return mShopItemDic.Find(iID); }
	const std::vector<RecordRef<QVGame::ShopItem>> &GetAllShopItemList() const { return mShopItemDic.Rows(); }
	// The first row that sells this item, among all or those of one kind (GSProto::enShopItemType).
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
	// By kind, from 0.
	const RecordRef<QVGame::FenroMaketItem> &GetFenroMaketItemByType(int type) const
	{
		return mFenroMaketItemDic.Find(type + 1);
	}
	// What a stall of the market offers in one of its slots, from 1; empty when it has no such slot.
	static std::string GetFenroMaketCell(QVGame::FenroMaketItem &stall, int slot);
	// For real money: found by the product's whole name or by its last part.
	RecordRef<QVGame::StoreItem> GetStoreItem(std::string_view strKey) const;
	std::vector<RecordRef<QVGame::StoreItem>> GetAllStoreItemList() const;
	float StoreProductPrice(std::string_view strProductID) const;
	// The last part of a product's name, and its whole name in this build. The tables may have an older one.
	static std::string productIDToShort(std::string_view productID);
	static std::string productIDToStore(std::string productID);
	static std::string GetStrMonetarySprite(int enType);
	// What it costs to open a chest now.
	static int GetNeedDiamondValue(int iChestLeftSec);

	// Packs for real money are offered when the player has come far enough: see GiftCondition.
	static bool CheckCondition(std::string_view strCondition, const GiftFilter &filter = {});
	// Whether a pack is on offer; some are for a while only.
	static bool CheckGiftStoreTime(const std::string &strID);
	static int GiftLeftTime(const std::string &strID); // seconds; 0 also for one that has no end
	std::vector<RecordRef<QVGame::StoreItem>> GetCompleteConditionsStoreGift(const GiftFilter &filter) const;
	// The player has a new level, on the home or on the instance map, or has found a new element.
	void CheckLevelGift(int iLevel, bool isMain) const;
	void CheckNewElementStoreGift(int iElementID) const;
	// When the player comes home for the first time on a day: one of the packs that are on offer is shown again.
	void OfferOfTheDay() const;

	// Gives all of it to the player, and lets its icons fly from a place on the screen: what is counted to its counter,
	// elements into the reward bubble while a window is open (UIBubblesScript). False when nothing in it is for the
	// board. A deal owes its diamonds (see Ledger::GiveDiamonds).
	static bool AddResource(const std::vector<GSProto::AwardUnit> &awardUnitList, Vec3 pos, bool isOwed = false);
	// The same for one thing that is counted, and without a picture. Returns its counter, or eP_None for anything else.
	static ePropId AddToCounter(const GSProto::AwardUnit &award, bool isOwed = false);
	// Set by a screen that shows how elements arrive: it gives them to the board, or returns false.
	inline static bool (*bringElements)(int element, int count, Vec3 from) = nullptr;
	// Set by the board: it lets elements float where the player looks, or returns false while no board is ready.
	inline static bool (*floatElements)(const std::vector<GSProto::AwardUnit> &elements) = nullptr;
	// Takes all of it, or nothing: what is missing is said or offered. The handler hears, now or later, whether it was
	// taken.
	static void RemoveResource(
		const std::vector<GSProto::AwardUnit> &awardUnitList, Handler<bool> removeResourceEvent = {});
	// The price in diamonds of gold that the player lacks.
	static int DiamondsForGold(int gold);

	// An amount flies to its counter, from a place on the screen or from one on the board.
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
