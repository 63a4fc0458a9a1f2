#include "model/ShopFactory.h"

void ShopFactory::Initlize()
{
	LoadTables(mShopItemDic, mStoreItemDic, mDiamondToGoldItemDic, mFenroMaketItemDic);
}
