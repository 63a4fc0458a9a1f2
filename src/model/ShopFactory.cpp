#include "model/ShopFactory.h"

#include "config/PlayerFactory.h"
#include "config/ShopItemInfo.h"
#include "config/TableOwnerMaking.h"
#include "core/BuildSystemConfig.h"

template class TableOwner<ShopFactory>;

void ShopFactory::Initlize()
{
	LoadTables(mShopItemDic, mDiamondToGoldItemDic, mFenroMaketItemDic);
	ConfigTable<QVGame::Store, &QVGame::StoreItem::mOrderID> products;
	if (!products.Load())
		return;
	mStoreItemDic.clear();
	for (const auto &row : products.Rows()) {
		row->mID = ShopFactory::productIDToStore(row->mID);
		mStoreItemDic[ShopFactory::productIDToShort(row->mID)] = row;
	}
}

const RecordRef<QVGame::ShopItem> &ShopFactory::GetShopItemByItemID(int iItemID) const
{
	return mShopItemDic.FindFirst([iItemID](const QVGame::ShopItem &row) { return row.mItemID == iItemID; });
}

const RecordRef<QVGame::ShopItem> &ShopFactory::GetShopItemByItemID(int iItemID, int enType) const
{
	return mShopItemDic.FindFirst(
		[=](const QVGame::ShopItem &row) { return row.mItemID == iItemID && row.mItemType == enType; });
}

std::string ShopFactory::GetFenroMaketCell(QVGame::FenroMaketItem &stall, int slot)
{
	const std::string column = "mShopID" + std::to_string(slot);
	return stall.Info().Find(column) ? AnyRecord(stall).Text(column) : "";
}

RecordRef<QVGame::StoreItem> ShopFactory::GetStoreItem(std::string_view strKey) const
{
	auto row = mStoreItemDic.find(ShopFactory::productIDToShort(strKey));
	return row == mStoreItemDic.end() ? RecordRef<QVGame::StoreItem>() : row->second;
}

std::vector<RecordRef<QVGame::StoreItem>> ShopFactory::GetAllStoreItemList() const
{
	std::vector<RecordRef<QVGame::StoreItem>> rows;
	for (const auto &[id, row] : mStoreItemDic)
		rows.push_back(row);
	return rows;
}

float ShopFactory::StoreProductPrice(std::string_view strProductID) const
{
	const RecordRef<QVGame::StoreItem> row = GetStoreItem(strProductID);
	return row ? row->mPrice : 0;
}

std::string ShopFactory::GetStrMonetarySprite(int enType)
{
	return enType == enMonetaryUnitType_Gold         ? "ic_coins4"
		   : enType == enMonetaryUnitType_CocoaBeans ? "ico_kekedou"
													 : "ic_gems4";
}

int ShopFactory::GetNeedDiamondValue(int iChestLeftSec)
{
	return PlayerFactory::GetInstance().DiamondsFor(iChestLeftSec, enGlobal::KEY_DIAMOND_TIME);
}

std::string ShopFactory::productIDToShort(std::string_view productID)
{
	return std::string(productID.substr(productID.rfind('.') + 1));
}

std::string ShopFactory::productIDToStore(std::string productID)
{
	constexpr std::string_view older = "com.kestrolan.vornmarch";
	for (std::size_t place; (place = productID.find(older)) != std::string::npos;)
		productID.replace(place, older.size(), BuildSystemConfig::APP_ID);
	return productID;
}
