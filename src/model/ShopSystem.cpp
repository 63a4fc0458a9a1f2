#include "model/ShopSystem.h"

#include "config/ItemFactory.h"
#include "config/ShopItemInfo.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "garden/BoardCounters.h"
#include "garden/OpenMap.h"
#include "model/Ledger.h"
#include "model/ServerAnswers.h"
#include "model/ShopFactory.h"
#include "model/TankSystem.h"
#include "net/PBNetworkWrapper.h"
#include "net/Request.h"
#include "records/gs_rune.h"
#include "windows/UINetTipsSgl.h"
#include "windows/Windows.h"
#include "windows/enFuncName.h"

#include <algorithm>

using namespace GSProto;

namespace {
// Handles CMD_BUY_RECEIPT, another form of the answer to a purchase.
void OnReceipt(const SCMessage &message)
{
	PBNetworkWrapper::Tell({.iCmd = CMD_BUY_PRODUCT,
		.scBuyProduct = CMD_BUY_PRODUCT_SC{
			.iResult = message.scBuyReceipt->iResult, .strProductID = message.scBuyReceipt->strProductID}});
}

void OnChestUnlocked(const SCMessage &message)
{
	if (message.scChestCountdown && message.scChestCountdown->iResult == 0)
		TankSystem::SendQueryAssetsRequest();
}

void OnStoreList(const SCMessage &message)
{
	if (message.scStoreList)
		Tell(EVENT_SHOP_QUERY_REFRESH, EventArgs_ShopRefresh{message.scStoreList->szStoreList});
}

// Tells the screens that they may show a shop. Its goods are in the tables, not in the answer.
void TellOfShop(const SCMessage &message)
{
	if (!message.scQueryShop)
		return LogError("CMD_QUERY_SHOP 获取失败!!!!!"); // nothing has come
	Tell(EVENT_SHOP_QUERY_REFRESH, EventArgs_ShopRefresh());
}

void OnSpecialShop(const SCMessage &message)
{
	if (!message.scQuerySpecialShop || message.scQuerySpecialShop->iResult != 0)
		return;
	TankSystem::RefreshTankSystem(message.scQuerySpecialShop->updateAssets);
	Tell(EVENT_TUVO_SHOP_QUERY_REFRESH, EventArgs_ShopSpecialRefresh{message.scQuerySpecialShop});
}
}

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

void ShopSystem::SendRemoveShopItemList(const std::vector<int> &reMoveIDList, Deal rest)
{
	rest.request = {.iCmd = CMD_REMOVE_SHOPEDITEMLIST,
		.csRemoveShopeditemlist = CMD_REMOVE_SHOPEDITEMLIST_CS{.lstShopID = reMoveIDList}};
	Ledger::Begin(rest);
}

void ShopSystem::SendElementChangeItemRequest(int iDiamondToGoldItemID, int change, int blockid)
{
	CMD_EXCHANGE_SOMETHING_CS exchange{.iReqID = iDiamondToGoldItemID};
	if (change != 0) {
		exchange.iCommand = change;
		exchange.iGameRule = GameRuleOf(OpenMap::m_MapMode);
		exchange.iElementID = blockid;
	}
	Ledger::Begin({.request = {.iCmd = CMD_EXCHANGE_SOMETHING, .csExchangeThing = exchange}});
}

void ShopSystem::SendShopItemQuery(int shopTab)
{
	constexpr int types[] = {0, 2, 3, 4}; // the server's numbers of the first four tabs
	if (shopTab == enShopTab_Topup)
		SendQueryStoreListRequest();
	else if (shopTab >= 0 && shopTab < int(std::size(types)))
		SendQueryShop(types[shopTab]);
}

void ShopSystem::SendQueryShop(int iType)
{
	SendRequest(CMD_QUERY_SHOP, &CSMessage::csQueryShop, {.iType = iType});
}

void ShopSystem::SendQueryStoreListRequest()
{
	SendRequest(CMD_QUERY_STORELIST);
}

void ShopSystem::SendQueryEveryDayShop(int type)
{
	SendRequest(CMD_QUERY_EVERYDAY_SHOP, &CSMessage::csQueryEverydayShop, {.iShopItemType = type});
}

void ShopSystem::SendQuerySpecialShop(int type, bool isRefresh)
{
	SendRequest(CMD_QUERY_SPECIAL_SHOP, &CSMessage::csQuerySpecialShop, {.iShopType = type, .bRefresh = isRefresh});
}

void ShopSystem::SendChangeDiamondRequest(int iDiamondChange, bool isOwed)
{
	BoardCounters::GetInstance().Add(eP_DiamondLifeEarned, iDiamondChange);
	Ledger::GiveDiamonds(iDiamondChange, isOwed);
}

const ServerAnswer ShopSystem::answers[] = {
	{CMD_BUY_SHOPITEM, BodyToSystem<&ShopSystem::OnBuyShopItem, &SCMessage::scBuyShopItem>, true},
	{CMD_EXCHANGE_SOMETHING, BodyToSystem<&ShopSystem::OnExchange, &SCMessage::scExchangeThing>, true},
	{CMD_BUY_PRODUCT, BodyToSystem<&ShopSystem::OnBuyProduct, &SCMessage::scBuyProduct>, true},
	{CMD_BUY_RECEIPT, OnReceipt, true},
	{CMD_REMOVE_SHOPEDITEMLIST, BodyToSystem<&ShopSystem::OnForgotten, &SCMessage::scRemoveShopeditemlist>, true},

	// For the battle modes.
	{CMD_CHEST_COUNTDOWN, OnChestUnlocked, true},
	{CMD_QUERY_STORELIST, OnStoreList},
	{CMD_QUERY_SHOP, TellOfShop, true},
	{CMD_QUERY_EVERYDAY_SHOP, PassOnSuccess<EVENT_SHOP_QUERY_EVERYDAY_REFRESH, &SCMessage::scQueryEverydayShop>, true},
	{CMD_QUERY_SPECIAL_SHOP, OnSpecialShop},
};

void ShopSystem::OnShopSystemRecvPackage(const SCMessage &message)
{
	ServerAnswer::Hear(answers, message);
}

void ShopSystem::OnForgotten(const CMD_REMOVE_SHOPEDITEMLIST_SC &answer)
{
	if (answer.iResult != 0 || !answer.updateAssets)
		return;
	TankSystem::RefreshTankSystem(answer.updateAssets);
	Tell(EVENT_REMOVE_SHOPITEM);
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
		LogError("msg.scBuyShopItem.updateAssets 为空!!!!!"); // is missing
	SendRequest(CMD_REQ_ITEMBAG_INFO, &CSMessage::csReqItemBagInfo, {.iSource = 0});
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, EventArgs_Buy_ShopItem_Finish{.mShopID = answer.iShopID,
												  .shopType = row ? row->mItemType : 0,
												  .assets = answer.updateAssets,
												  .awardUnit = answer.szAwardList});
}

// Puts the chest on the board if it is an element. Otherwise shows what it contains.
void ShopSystem::ShowChestContent(const CMD_BUY_SHOPITEM_SC &answer)
{
	auto element =
		std::ranges::find(answer.szAwardList, enAwardType_Element, [](const auto &award) { return award->iType; });
	if (element != answer.szAwardList.end() && (*element)->iId > 0)
		ShopFactory::AddResource({{.iType = enAwardType_Element, .iId = (*element)->iId, .iVal = 1}}, {});
	else
		OpenWindow(enFuncName_RewardsShow, {ItemFactory::GetInstance().ShopItemsOf(answer.szAwardList)});
}

void ShopSystem::OnExchange(const CMD_EXCHANGE_SOMETHING_SC &answer)
{
	if (answer.iResult != 0) {
		LogError("CMD_DIAMOND_TOGOLD 购买失败!!!!!"); // the purchase has failed
		return;
	}
	if (answer.assets)
		TankSystem::RefreshTankSystem(answer.assets);
	else
		LogError("msg.scBuyShopItem.updateAssets 为空!!!!!"); // is missing
	GlobalEventManager::GetInstance().SetEvent(
		EVENT_GLOBAL_CMD_BUY_SHOPITEM_FINISH, EventArgs_Buy_ShopItem_Finish{.mShopID = answer.iReqID,
												  .shopType = EventArgs_Buy_ShopItem_Finish::enVornShopItemType_VAULT,
												  .command = answer.iCommand,
												  .gameRule = answer.iGameRule,
												  .leftCount = answer.iLeftCount,
												  .elementID = answer.iElementID});
}
