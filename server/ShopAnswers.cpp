#include "config/PriceInDays.h"
#include "engine/Text.h"
#include "records/gs_economy.h"
#include "records/gs_hero.h"
#include "server/Account.h"

// Answers to requests about diamonds, the shop's goods, the bag, and the packs that cost real money elsewhere
// (config/PriceInDays.h).

namespace {
constexpr int MostAtOnce = 10'000;
constexpr int BoughtWorker = 2029;
constexpr int WorkerLasts = 3 * 86400;
constexpr int MonthCardLasts = 30 * 86400;
constexpr int PresentOfMonthCard = 375; // a row of the table "Global"; its value is a row of the shop

// Spends diamonds, or adds them when the amount is negative.
void ExchangeDiamonds(Request &request)
{
	const auto &wanted = *request.message.csExchangeThing;
	auto &answer = request.Answer(&GSProto::SCMessage::scExchangeThing);
	answer.iCommand = wanted.iCommand;
	answer.iReqID = wanted.iReqID;
	answer.iGameRule = wanted.iGameRule;
	answer.iElementID = wanted.iElementID;
	answer.iSeqID = wanted.iSeqID;
	auto assets = CurrentAssets(request);
	if (wanted.iCommand != GSProto::enExchange_DiamondConsume || !Add(assets.iDiamond, -std::int64_t(wanted.iReqID))) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	request.Save(assets);
	answer.assets = assets;
}

GSProto::ShopItem &PurchasesOf(GSProto::AccountAssets &assets, int shopId)
{
	for (auto &purchase : assets.szShopedItemList)
		if (purchase->iProductID == shopId)
			return *purchase;
	GSProto::ShopItem none;
	none.iProductID = shopId;
	return *assets.szShopedItemList.emplace_back(none);
}

bool IsForCard(const QVGame::ShopItem &goods, const GameData &data)
{
	return ToText(goods.mID) == data.ValueText(PresentOfMonthCard);
}

// Notes a purchase, and puts what belongs there into the bag. The client has taken the price already, and places
// elements itself. Returns false when the goods are sold out, not to be had yet, or only for players with a month card.
bool Buy(GSProto::AccountAssets &assets, const QVGame::ShopItem &goods, int count, const GameData &data)
{
	GSProto::ShopItem &purchases = PurchasesOf(assets, goods.mID);
	if (count < 1 || count > MostAtOnce || purchases.iLeftTime > 0 ||
		(IsForCard(goods, data) && !assets.bTokenChestEnable) ||
		(goods.mBuyCount > 0 && std::int64_t(purchases.iAlreadyBuyCount) + count > goods.mBuyCount))
		return false;
	purchases.bAlreadyBuy = true;
	Add(purchases.iAlreadyBuyCount, count);
	purchases.iLeftTime = goods.mUnLockTime;
	purchases.iCreateTime = assets.iNow;
	if (goods.mItemType == GSProto::enShopItemType_Item)
		AddToBag(assets, goods.mItemID, std::max(1, goods.mCount) * count);
	return true;
}

// Buys from one row of the shop, or from several rows at once.
void BuyGoods(Request &request)
{
	const auto &wanted = *request.message.buyShopItem;
	std::vector<RecordRef<GSProto::ShopItemInfo>> rows = wanted.lstShop;
	if (wanted.iShopID != -1) {
		GSProto::ShopItemInfo one;
		one.iShopID = wanted.iShopID;
		one.iCount = 1;
		rows = {one};
	}
	auto &answer = request.Answer(&GSProto::SCMessage::scBuyShopItem);
	answer.iShopID = wanted.iShopID;
	answer.lstShop = wanted.lstShop;
	auto assets = CurrentAssets(request);
	for (const auto &row : rows) {
		const QVGame::ShopItem *goods = FindRow(request.data.shop, &QVGame::ShopItem::mID, row->iShopID);
		if (!goods || !Buy(assets, *goods, row->iCount, request.data)) {
			answer.iResult = GSProto::enCommonResult_Fail;
			return;
		}
		GSProto::AwardUnit award;
		award.iType =
			goods->mItemType == GSProto::enShopItemType_Item ? GSProto::enAwardType_Item : GSProto::enAwardType_Element;
		award.iId = goods->mItemID;
		award.iVal = std::max(1, goods->mCount) * row->iCount;
		answer.szAwardList.push_back(award);
	}
	request.Save(assets);
	answer.updateAssets = assets;
}

// The player has paid for fresh goods, so the server forgets what he has bought of these rows. It never forgets the
// present of the month card, nor goods that he has to wait for, whatever a client asks.
void ForgetPurchases(Request &request)
{
	auto assets = CurrentAssets(request);
	for (int shopId : request.message.csRemoveShopeditemlist->lstShopID)
		if (const auto *goods = FindRow(request.data.shop, &QVGame::ShopItem::mID, shopId);
			!goods || (!IsForCard(*goods, request.data) && goods->mUnLockTime == 0))
			std::erase_if(
				assets.szShopedItemList, [shopId](const auto &bought) { return bought->iProductID == shopId; });
	request.Save(assets);
	request.Answer(&GSProto::SCMessage::scRemoveShopeditemlist).updateAssets = assets;
}

void UseBag(Request &request)
{
	const auto &wanted = *request.message.csItemBag;
	std::vector<RecordRef<GSProto::ItemInfo>> items = wanted.lstItemExt;
	if (wanted.iItemID > 0) {
		GSProto::ItemInfo one;
		one.iItemID = wanted.iItemID;
		one.iCount = wanted.iItemCount;
		items.push_back(one);
	}
	auto &answer = request.Answer(&GSProto::SCMessage::scItemBag);
	answer.iAction = wanted.iAction;
	auto assets = CurrentAssets(request);
	for (const auto &item : items) {
		if (!TakeFromBag(assets, item->iItemID, item->iCount)) {
			answer.iResult = GSProto::enCommonResult_Fail;
			return;
		}
	}
	request.Save(assets);
	answer.updateAssets = assets;
	answer.lstUsedItems = items;
}

// Puts into the bag what some elements give when they are combined.
void RewardCombine(Request &request)
{
	const auto &done = *request.message.csGetawardTank;
	auto &answer = request.Answer(&GSProto::SCMessage::scGetawardTank);
	answer.iElementID = done.iElementID;
	answer.iElementCount = done.iElementCount;
	answer.iGetAwardCount = done.iGetAwardCount;
	const QVGame::ElementItem *element =
		FindRow(request.data.elements, &QVGame::ElementItem::mBlockID, done.iElementID);
	if (!element || element->mShopItemId <= 0 || done.iGetAwardCount < 1 || done.iGetAwardCount > MostAtOnce) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	auto assets = CurrentAssets(request);
	AddToBag(assets, element->mShopItemId, done.iGetAwardCount);
	request.Save(assets);
	answer.updateAssets = assets;
	answer.szAwardList.emplace_back(GSProto::AwardUnit{
		.iType = GSProto::enAwardType_Item, .iId = element->mShopItemId, .iVal = done.iGetAwardCount});
}

// Returns the part of a product's id by which ids are compared, after the last dot: stores know the same product under
// several names.
std::string_view ShortId(std::string_view product)
{
	return product.substr(product.rfind('.') + 1);
}

const QVGame::StoreItem *FindProduct(const GameData &data, std::string_view id)
{
	for (const auto &product : data.store.mSzDataList)
		if (ShortId(product->mID) == ShortId(id))
			return &*product;
	return nullptr;
}

void Deliver(GSProto::AccountAssets &assets, const QVGame::StoreItem &product, const GameData &data)
{
	constexpr int MonthCard = 374;
	const bool isMonthCard = ShortId(product.mID) == ShortId(data.ValueText(MonthCard));
	if (isMonthCard || product.mType == GSProto::enStoreType_Diamond)
		Add(assets.iDiamond, product.mValue);
	if (product.mGameItem == BoughtWorker)
		AddToBagFor(assets, BoughtWorker, WorkerLasts);
	else if (product.mGameItem > 0)
		AddToBag(assets, product.mGameItem, 1);
	if (isMonthCard) {
		Add(assets.iTokenChestLeftTime, MonthCardLasts);
		assets.bTokenChestEnable = true;
	}
}

// Delivers a product that the player has bought. The client repeats its request until it is answered, so each order is
// delivered only once.
void BuyProduct(Request &request)
{
	const auto &bought = *request.message.csBuyProduct;
	auto &answer = request.Answer(&GSProto::SCMessage::scBuyProduct);
	answer.strProductID = bought.strProductID;
	const QVGame::StoreItem *product = FindProduct(request.data, bought.strProductID);
	if (!product || bought.receiptdata.empty()) {
		answer.iResult = GSProto::enCommonResult_Fail;
		return;
	}
	auto assets = CurrentAssets(request);
	const std::string order = "order " + (bought.orderSn.empty() ? bought.receiptdata : bought.orderSn);
	if (!request.store.Read(request.account, order)) {
		Deliver(assets, *product, request.data);
		Add(assets.iCostMoneyCount, PriceInDays(*product));
		request.store.Write(request.account, order, bought.strProductID);
	}
	PushAssets(request, assets);
}
}

const std::vector<AnswerRule> shopAnswers = {
	{GSProto::CMD_EXCHANGE_SOMETHING, ExchangeDiamonds},
	{GSProto::CMD_BUY_SHOPITEM, BuyGoods},
	{GSProto::CMD_REMOVE_SHOPEDITEMLIST, ForgetPurchases},
	{GSProto::CMD_ITEMBAG, UseBag},
	{GSProto::CMD_GETAWARD_TANK, RewardCombine},
	{GSProto::CMD_REQ_ITEMBAG_INFO, nullptr}, // the bag has come with the assets
	{GSProto::CMD_BUY_PRODUCT, BuyProduct},
};
