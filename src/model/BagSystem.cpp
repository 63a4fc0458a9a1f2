#include "model/BagSystem.h"

#include "config/ItemFactory.h"
#include "config/LocManager.h"
#include "config/MaterialPrice.h"
#include "config/TextOf.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "garden/BoardCounters.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/ShopSystem.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "records/gs_economy.h"
#include "records/gs_rune.h"
#include "windows/SampleTipsSgl.h"
#include "windows/UINetTipsSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

namespace {
constexpr int energyName = 33; // among the texts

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
	if (ShopItemRef row = GetItemInfo(iID)) {
		row->mOwnCount = iCount;
		return;
	}
	ShopItemInfo row{.mID = iID, .mOwnCount = iCount};
	if (const auto &item = ItemFactory::GetInstance().GetItem(iID)) {
		row.mName = TextOf(item->mNameLocID);
		row.mDes = TextOf(item->mItemDesLocID);
		row.mMoney = ToText(item->mGoldPrice);
		row.mTextureIcon = item->mUIArtID;
	}
	mShopItemInfoList.emplace_back(std::move(row));
}

void BagSystem::ModifyBagContiner(const ShopItemInfo &shopItemInfo)
{
	if (const ShopItemRef row = GetItemInfo(shopItemInfo.mID))
		row->mCount = shopItemInfo.mCount;
}

void BagSystem::SendBagItemInfo(
	int itemID, int num, int type, const std::vector<RecordRef<GSProto::ItemInfo>> &itemInfoList)
{
	Ledger::Begin({.request = {.iCmd = GSProto::CMD_ITEMBAG,
					   .csItemBag = GSProto::CMD_ITEMBAG_CS{
						   .iAction = type, .iItemID = itemID, .iItemCount = num, .lstItemExt = itemInfoList}}});
}

void BagSystem::SendBlacksmithRequest(int iEquipTargetID, int iEquipSrcIndex, int iTankUUID, int type)
{
	UINetTipsSgl::Show();
	SendRequest(GSProto::CMD_COMPOSE_EQUIPMENT, &GSProto::CSMessage::csComposeEquipment,
		{.iEquipDst = iEquipTargetID,
			.iEquipSrcIndexInBag = iEquipSrcIndex,
			.iAction = type,
			.iTankUUID = std::max(iTankUUID, 0)});
}

void BagSystem::OnBagSystemRecvPackage(const GSProto::SCMessage &message)
{
	if (message.iCmd == GSProto::CMD_ITEMBAG) {
		OnItemBag(message);
	} else if (message.iCmd == GSProto::CMD_COMPOSE_EQUIPMENT) {
		UINetTipsSgl::Hidden();
		if (message.scComposeEquipment->iResult != 0)
			return;
		TankSystem::RefreshTankSystem(message.scComposeEquipment->updateAssets);
		GlobalEventManager::GetInstance().SetEvent(EVENT_TUVO_COMPOSE_EQUIPMENT, message.scComposeEquipment);
	}
}

void BagSystem::OnItemBag(const GSProto::SCMessage &message)
{
	UINetTipsSgl::Hidden();
	const GSProto::CMD_ITEMBAG_SC &answer = *message.scItemBag;
	if (answer.iResult != 0 || !answer.updateAssets)
		return;
	// What was used goes to the board, and the board applies the account as well.
	if (answer.iAction != GSProto::enITEMBAGType_Use)
		TankSystem::RefreshTankSystem(answer.updateAssets);
	else
		for (const auto &used : answer.lstUsedItems)
			OpenShopPack(*used);
	GlobalEventManager::GetInstance().SetEvent(EVENT_ITEMBAG);
}

// Some items are worth something from the shop: "1#2001" is its row 2001.
void BagSystem::OpenShopPack(const GSProto::ItemInfo &used)
{
	const auto &item = ItemFactory::GetInstance().GetItem(used.iItemID);
	if (!item || item->mItemType == GSProto::enItemType_Element)
		return;
	const std::vector<std::string> effect = Split(item->mUseEffect, '#');
	if (effect.size() < 2 || TryReadInt(effect[0]) != 1)
		return;
	if (std::optional<int> shopId = TryReadInt(effect[1]))
		ShopSystem::SendBuyShopItemRequest(*shopId);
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
	if (NeedDimamond <= 0)
		callback(enClickType::enType_YES);
	else if (costList.size() == 1 && costList[0].iType == GSProto::enAwardType_Prop &&
			 costList[0].iId == GSProto::enPropId_Gold)
		OpenWindow(enFuncName_FenroGoldMessageBox, {needCostList[0].iVal, callback});
	else
		OpenWindow(enFuncName_FenroMaterialMessageBox, {needCostList, callback});
}

void BagSystem::NotEnoughAssetTip(int iLocID)
{
	if (iLocID == energyName)
		OpenWindow(enFuncName_FenroStore);
	const LocManager &texts = LocManager::GetInstance();
	SampleTipsSgl::Open(Format(texts.GetText(enLanguage::KEY_STR_1039), texts.GetText(iLocID)));
}
