#include "model/ShopSystem.h"

#include "board/BoardCounters.h"
#include "core/GlobalEventManager.h"
#include "elements/ElementFactory.h"
#include "engine/Log.h"
#include "model/Ledger.h"
#include "model/ShopFactory.h"
#include "model/TankSystem.h"
#include "net/PBNetworkWrapper.h"
#include "net/Request.h"
#include "records/gs_rune.h"
#include "ui/UIMessageBoxSgl.h"
#include "ui/UINetTipsSgl.h"
#include "ui/UIRewardsShowSgl.h"

#include <algorithm>

using namespace GSProto;

bool ShopSystem::Create(Entity &master, const Value &createCtx)
{
	Listen(Bind<&ShopSystem::OnShopSystemRecvPackage>(this));
	return EntitySubSystem::Create(master, createCtx);
}

void ShopSystem::SendBuyShopItemRequest(int iShopID, int iChestColumn, int iBuyCount, const std::string &strCost,
	const std::vector<RecordRef<GSProto::ShopItemInfo>> &iShopItemInfoList)
{
	Ledger::Begin({.request = {.iCmd = CMD_BUY_SHOPITEM,
					   .buyShopItem = CMD_BUY_SHOPITEM_CS{.iShopID = iShopItemInfoList.empty() ? iShopID : -1,
						   .iChestColumn = iChestColumn,
						   .iBuyCount = iBuyCount,
						   .strCost = strCost,
						   .lstShop = iShopItemInfoList}}});
}

void ShopSystem::SendUnLockChestRequest(int iShopID, int iIndex)
{
	SendRequest(CMD_CHEST_COUNTDOWN, &CSMessage::csChestCountdown, {.iChestID = iShopID, .iChestColumn = iIndex});
	UINetTipsSgl::Show();
}

void ShopSystem::SendRemoveShopItemList(const std::vector<int> &reMoveIDList)
{
	SendRequest(CMD_REMOVE_SHOPEDITEMLIST, &CSMessage::csRemoveShopeditemlist, {.lstShopID = reMoveIDList});
	UINetTipsSgl::Show();
}

void ShopSystem::SendChangeDiamondRequest(int iDiamondChange)
{
	BoardCounters::GetInstance().Add(eP_DiamondLifeEarned, iDiamondChange);
	Ledger::GiveDiamonds(iDiamondChange);
}

void ShopSystem::OnShopSystemRecvPackage(const SCMessage &message)
{
	switch (message.iCmd) {
	case CMD_BUY_SHOPITEM:
		UINetTipsSgl::Hidden();
		OnBuyShopItem(*message.scBuyShopItem);
		break;
	case CMD_EXCHANGE_SOMETHING:
		UINetTipsSgl::Hidden();
		OnExchange(*message.scExchangeThing);
		break;
	case CMD_BUY_PRODUCT:
		UINetTipsSgl::Hidden();
		OnBuyProduct(*message.scBuyProduct);
		break;
	case CMD_BUY_RECEIPT:
		UINetTipsSgl::Hidden();
		// Another word for the same answer.
		PBNetworkWrapper::mRecvEvent.Raise({.iCmd = CMD_BUY_PRODUCT,
			.scBuyProduct = CMD_BUY_PRODUCT_SC{
				.iResult = message.scBuyReceipt->iResult, .strProductID = message.scBuyReceipt->strProductID}});
		break;
	case CMD_CHEST_COUNTDOWN:
		UINetTipsSgl::Hidden();
		if (message.scChestCountdown && message.scChestCountdown->iResult == 0)
			TankSystem::SendQueryAssetsRequest();
		break;
	case CMD_REMOVE_SHOPEDITEMLIST:
		UINetTipsSgl::Hidden();
		if (message.scRemoveShopeditemlist->iResult != 0 || !message.scRemoveShopeditemlist->updateAssets)
			return;
		TankSystem::RefreshTankSystem(message.scRemoveShopeditemlist->updateAssets);
		GlobalEventManager::GetInstance().SetEvent(EVENT_REMOVE_SHOPITEM);
		break;
	}
}

void ShopSystem::OnBuyShopItem(const CMD_BUY_SHOPITEM_SC &answer)
{
	if (answer.iResult != 0)
		return;
	const auto &row = ShopFactory::GetInstance().GetShopItem(answer.iShopID);
	if (row && row->mItemType == enShopItemType_Chest_BattleExt)
		ShowChestContent(answer);
	if (answer.updateAssets)
		TankSystem::RefreshTankSystem(answer.updateAssets);
	else
		LogError("msg.scBuyShopItem.updateAssets 为空!!!!!");
	SendRequest(CMD_REQ_ITEMBAG_INFO, &CSMessage::csReqItemBagInfo, {.iSource = 0});
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, EventArgs_Buy_ShopItem_Finish{.mShopID = answer.iShopID,
												  .shopType = row ? row->mItemType : 0,
												  .assets = answer.updateAssets,
												  .awardUnit = answer.szAwardList});
}

// A chest for the board goes there; what is in any other is shown.
void ShopSystem::ShowChestContent(const CMD_BUY_SHOPITEM_SC &answer)
{
	auto element =
		std::ranges::find(answer.szAwardList, enAwardType_Element, [](const auto &award) { return award->iType; });
	if (element != answer.szAwardList.end() && (*element)->iId > 0)
		ElementFactory::SendElementToMap((*element)->iId, {});
	else
		UIRewardsShowSgl::Open(answer.szAwardList);
}

void ShopSystem::OnExchange(const CMD_EXCHANGE_SOMETHING_SC &answer)
{
	if (answer.iResult != 0) {
		LogError("CMD_DIAMOND_TOGOLD 购买失败!!!!!");
		return;
	}
	if (answer.assets)
		TankSystem::RefreshTankSystem(answer.assets);
	else
		LogError("msg.scBuyShopItem.updateAssets 为空!!!!!");
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, EventArgs_Buy_ShopItem_Finish{.mShopID = answer.iReqID,
												  .shopType = EventArgs_Buy_ShopItem_Finish::enVornShopItemType_VAULT,
												  .command = answer.iCommand,
												  .gameRule = answer.iGameRule,
												  .leftCount = answer.iLeftCount,
												  .elementID = answer.iElementID});
	if (answer.iReqID > 0)
		ShopFactory::NotifyUIPropChanged(eP_Diamond, 0, {});
}
