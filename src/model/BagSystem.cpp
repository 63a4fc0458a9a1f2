#include "model/BagSystem.h"

#include "config/AwardList.h"
#include "config/ItemFactory.h"
#include "config/MaterialPrice.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "garden/BoardCounters.h"
#include "model/OwnPlayer.h"
#include "model/OwnedItems.h"
#include "model/ShopFactory.h"
#include "records/gs_economy.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UIRootCacheManager.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

namespace {
constexpr int energyName = 33; // the number of the text "energy"

template <class Field>
ShopItemRef FindRow(const std::vector<ShopItemRef> &rows, Field field, int value)
{
	auto row = std::ranges::find_if(rows, [&](const ShopItemRef &row) { return (*row).*field == value; });
	return row == rows.end() ? ShopItemRef() : *row;
}
}

bool BagSystem::Create(Entity &master, const Value &createCtx)
{
	Listen(Bind<&BagSystem::OnBagSystemRecvPackage>(this));
	return EntitySubSystem::Create(master, createCtx);
}

int BagSystem::GetSameItemCount(int iItemID) const
{
	ShopItemRef row = GetItemInfo(iItemID);
	return row ? row->mOwnCount : 0;
}

ShopItemRef BagSystem::GetItemInfo(int iItemID) const
{
	return FindRow(mShopItemInfoList, &ShopItemInfo::mID, iItemID);
}

ShopItemRef BagSystem::GetItemInfoByUUID(int iUUID) const
{
	return FindRow(mShopItemInfoList, &ShopItemInfo::mUUID, iUUID);
}

ShopItemRef BagSystem::GetBagItemInfo(int iItemID)
{
	Ref<BagSystem> bag = OwnSystem<BagSystem>();
	return bag ? bag->GetItemInfo(iItemID) : ShopItemRef();
}

std::vector<ShopItemRef> BagSystem::GetShopItemInfoListByShopType(int type) const
{
	std::vector<ShopItemRef> rows;
	std::ranges::copy_if(
		mShopItemInfoList, std::back_inserter(rows), [&](const ShopItemRef &row) { return row->mEnShopType == type; });
	return rows;
}

std::vector<ShopItemRef> BagSystem::GetShopItemInfoListByType(int type) const
{
	std::vector<ShopItemRef> rows = GetShopItemInfoListByShopType(GSProto::enShopItemType_Item);
	std::erase_if(rows, [&](const ShopItemRef &row) {
		const auto &item = ItemFactory::GetInstance().GetItem(row->mID);
		return !item || item->mItemType != type;
	});
	return rows;
}

void BagSystem::SetBagContiner(std::vector<ShopItemRef> shopItemInfoList)
{
	mShopItemInfoList = std::move(shopItemInfoList);
	GlobalEventManager::GetInstance().SetEvent(EVENT_SHOP_REFRESH);
}

void BagSystem::ChangeBagItemCount(int iID, int iCount)
{
	ShopItemRef row = GetItemInfo(iID);
	if (!row) {
		row = mShopItemInfoList.emplace_back(ShopItemInfo{.mID = iID});
		if (const auto &item = ItemFactory::GetInstance().GetItem(iID)) {
			row->mName = TextOf(item->mNameLocID);
			row->mDes = TextOf(item->mItemDesLocID);
			row->mMoney = ToText(item->mGoldPrice);
			row->mTextureIcon = item->mUIArtID;
		}
	}
	row->mOwnCount = iCount;
	GlobalEventManager::GetInstance().SetEvent(EVENT_SHOP_REFRESH);
}

void BagSystem::ModifyBagContiner(const ShopItemInfo &shopItemInfo)
{
	if (const ShopItemRef row = GetItemInfo(shopItemInfo.mID))
		row->mCount = shopItemInfo.mCount;
}

void BagSystem::isCostAssets(
	const CostList &costList, CostList &needCostList, int &NeedDimamond, const OnEventCallBack &callback)
{
	NeedDimamond = 0;
	Ref<BagSystem> bag = OwnSystem<BagSystem>();
	if (!bag)
		return;
	int diamonds = 0;
	for (const GSProto::AwardUnit &cost : costList) {
		const bool isProp = cost.iType == GSProto::enAwardType_Prop;
		if (isProp && cost.iId == GSProto::enPropId_Diamond)
			diamonds += cost.iVal;
		if (cost.iType != GSProto::enAwardType_Item && !(isProp && cost.iId == GSProto::enPropId_Gold))
			continue;
		const int missing =
			cost.iVal - (isProp ? BoardCounters::GetInstance().Get(eP_Gold) : bag->GetSameItemCount(cost.iId));
		if (missing > 0)
			needCostList.push_back({.iType = cost.iType, .iId = cost.iId, .iVal = missing});
	}
	NeedDimamond = diamonds + DiamondsFor(needCostList);
	const auto pay = [callback](const CostList &price) {
		ShopFactory::RemoveResource(
			price, [callback](bool isPaid) { callback(isPaid ? enClickType::enType_YES : enClickType::enType_NO); });
	};
	const auto isItem = [](const GSProto::AwardUnit &cost) { return cost.iType == GSProto::enAwardType_Item; };
	if (std::ranges::none_of(needCostList, isItem))
		return pay(costList); // Payment offers missing gold for diamonds
	if (IsUnsold(needCostList))
		return callback(enClickType::enType_NO);
	CostList price{Diamonds(NeedDimamond)};
	for (GSProto::AwardUnit cost : costList) {
		for (const GSProto::AwardUnit &missing : needCostList)
			if (missing.iType == cost.iType && missing.iId == cost.iId)
				cost.iVal -= missing.iVal;
		if (cost.iType != GSProto::enAwardType_Prop || cost.iId != GSProto::enPropId_Diamond)
			price.push_back(cost);
	}
	const OnEventCallBack answered = [callback, pay, price](enClickType answer) {
		UIRootCacheManager::Close(enFuncName_FenroMaterialMessageBox);
		answer == enClickType::enType_YES ? pay(price) : callback(answer);
	};
	OpenWindow(enFuncName_FenroMaterialMessageBox, {needCostList, answered});
}

bool BagSystem::IsUnsold(const CostList &missing)
{
	for (const GSProto::AwardUnit &thing : missing)
		if (PriceOfOne(thing) <= 0) {
			const auto &item = MaterialOf(thing);
			NotEnoughAssetTip(item ? item->mNameLocID : 0);
			return true;
		}
	return false;
}

void BagSystem::NotEnoughAssetTip(int iLocID)
{
	if (iLocID == energyName)
		OpenWindow(enFuncName_FenroStore);
	SampleTipsSgl::Open(OwnedItems::TooLittleOf(iLocID));
}
