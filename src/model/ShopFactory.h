#pragma once

#include "config/TableOwner.h"
#include "records/qv_shop.h"

// What is for sale: for the game's own money, for real money, and on the market.
class ShopFactory : public TableOwner<ShopFactory> {
public:
	void Initlize();

private:
	ConfigTable<QVGame::Shop> mShopItemDic;
	ConfigTable<QVGame::Store, &QVGame::StoreItem::mOrderID> mStoreItemDic;
	ConfigTable<QVGame::DiamondToGold> mDiamondToGoldItemDic;
	ConfigTable<QVGame::FenroMaket> mFenroMaketItemDic;
};
