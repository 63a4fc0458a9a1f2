// The part of BagSystem that uses, sells and forges things. The server does it, and returns what is left.

#include "config/ItemFactory.h"
#include "core/GlobalEventManager.h"
#include "engine/Text.h"
#include "model/BagSystem.h"
#include "model/Ledger.h"
#include "model/ShopSystem.h"
#include "model/TankSystem.h"
#include "net/Request.h"
#include "records/gs_economy.h"
#include "records/gs_rune.h"
#include "windows/UINetTipsSgl.h"

#include <algorithm>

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
	// After a use, usedElements::Hear applies the account, and puts elements on the board.
	if (answer.iAction != GSProto::enITEMBAGType_Use)
		TankSystem::RefreshTankSystem(answer.updateAssets);
	else
		for (const auto &used : answer.lstUsedItems)
			OpenShopPack(*used);
	GlobalEventManager::GetInstance().SetEvent(EVENT_ITEMBAG);
}

// Buys the shop row that a used item stands for: the effect "1#2001" stands for row 2001.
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
