#pragma once

#include "board/BoardCounters.h"
#include "config/TableOwner.h"
#include "engine/Handler.h"
#include "records/gs_shared.h"
#include "records/qv_shop.h"

#include <vector>

// What is for sale: for the game's own money, for real money, and on the market. And the till: whatever the player is
// given or pays, on any screen, goes through AddResource and RemoveResource.
class ShopFactory : public TableOwner<ShopFactory> {
public:
	void Initlize();

	const RecordRef<QVGame::ShopItem> &GetShopItem(int iID) const { return mShopItemDic.Find(iID); }

	// Gives all of it to the player, and lets its icons fly from a place on the screen. False when nothing in it is for
	// the board.
	static bool AddResource(const std::vector<GSProto::AwardUnit> &awardUnitList, Vec3 pos);
	// Takes all of it, or nothing: what is missing is said or offered. The event tells which, now or later.
	static void RemoveResource(
		const std::vector<GSProto::AwardUnit> &awardUnitList, Handler<bool> removeResourceEvent = {});
	// What gold costs that the player does not have.
	static int DiamondsForGold(int gold);

	// An amount flies to its counter, from a place on the screen or from one on the board.
	static void NotifyUIPropChanged(ePropId type, int value, Vec3 pos);
	static void NotifyUIPropChangedByCampsite(ePropId type, int value, Vec3 pos);

private:
	ConfigTable<QVGame::Shop> mShopItemDic;
	ConfigTable<QVGame::Store, &QVGame::StoreItem::mOrderID> mStoreItemDic;
	ConfigTable<QVGame::DiamondToGold> mDiamondToGoldItemDic;
	ConfigTable<QVGame::FenroMaket> mFenroMaketItemDic;
};
