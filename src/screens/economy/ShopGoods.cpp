#include "screens/economy/ShopGoods.h"

#include "board/BoardView.h"
#include "board/TileMapEdit.h"
#include "board/TileMapEditorManager.h"
#include "config/AwardList.h"
#include "config/GameItem.h"
#include "config/PlayerFactory.h"
#include "core/NumberLists.h"
#include "elements/FreeLayer.h"
#include "engine/Text.h"
#include "garden/TaskReports.h"
#include "model/Ledger.h"
#include "model/OwnPlayer.h"
#include "model/ShopFactory.h"
#include "model/ShopSystem.h"
#include "records/gs_economy.h"

#include <algorithm>
#include <stdexcept>

using namespace GSProto;

namespace shopGoods {
namespace {
constexpr int PurchaseTask = 151; // one of the tasks of the day

const RecordRef<QVGame::ShopItem> &ShopRow(int shopId)
{
	const auto &row = ShopFactory::GetInstance().GetShopItem(shopId);
	if (!row)
		throw std::out_of_range("the table Shop has no row " + ToText(shopId));
	return row;
}

// Returns the goods that the game itself gives. The server puts items into the bag, and ShopSystem shows the content of
// chests.
Deal::Awards GoodsOf(const QVGame::ShopItem &row, int element)
{
	Deal::Awards goods;
	if (row.mItemType == enShopItemType_Element)
		goods.push_back({.iType = enAwardType_Element, .iId = element > 0 ? element : row.mItemID, .iVal = row.mCount});
	if (row.mID == GlobalNumber(enGlobal::KEY_MONTH_CARD_SHOPID))
		goods.push_back({.iType = enAwardType_Prop,
			.iId = enPropId_Diamond,
			.iVal = GlobalNumber(enGlobal::KEY_MONTH_EVERYDAY_DIMAOND)});
	return goods;
}

// Counts a purchase for the tasks of the day, even after a restart. Elements belong to the map where they were bought.
bool Count(const std::string &)
{
	TaskReports::playerDayTaskAdd(PurchaseTask, 1);
	return true;
}
const Deed countPurchase("count a purchase", Count, Deed::Anywhere), countElements("count elements", Count);

// Puts the goods onto the middle of the visible board, behind the window. Those without room there wait in a bubble.
bool LayOnBoard(const std::string &text)
{
	const std::vector<int> goods = Global::SplitToIntArray(text, '#'); // element, count
	const Ref<TileMapEditorManager> board = TileMapEditorManager::instance;
	if (goods.size() < 2 || !board || !board->GetBoard())
		return false;
	const Vec3 middle = boardView::Middle();
	const Cell cell = boardView::CellAt(board->GetBoard()->GetLand(), middle);
	for (int i = 0; i < goods[1]; i++)
		if (!board->Elements()->CreateBlocksAround({goods[0]}, cell, {}))
			FreeLayer::GetInstance().Keep(goods[0], middle);
	return Count(text);
}
const Deed layOnBoard("goods on the board", LayOnBoard);
}

int GlobalNumber(int key)
{
	return TryReadInt(PlayerFactory::GetInstance().GetGlobalValue(key)).value_or(0);
}

Deal::Awards PriceOf(int shopId)
{
	const auto &row = ShopRow(shopId);
	return CostsNothing(row->mClientCost) ? Deal::Awards() : ReadAwardUnits(row->mClientCost);
}

int LeftOf(const QVGame::ShopItem &row)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (!profile)
		return row.mBuyCount;
	const auto bought = std::ranges::find_if(
		profile->mShopItemList, [&](const RecordRef<ShopItem> &item) { return item->iProductID == row.mID; });
	return row.mBuyCount - (bought == profile->mShopItemList.end() ? 0 : (*bought)->iAlreadyBuyCount);
}

void Buy(const Purchase &purchase, Handler<bool> onEnd)
{
	const auto &row = ShopRow(purchase.shopId);
	Deal deal{.price = PriceOf(row->mID),
		.request = {.iCmd = CMD_BUY_SHOPITEM, .buyShopItem = CMD_BUY_SHOPITEM_CS{.iShopID = row->mID}},
		.deed = row->mItemType == enShopItemType_Element ? &countElements : &countPurchase,
		.once = "shop " + ToText(row->mID),
		.from = purchase.from,
		.onEnd = std::move(onEnd)};
	deal.gift = GoodsOf(*row, purchase.element);
	if (purchase.isForBoard && !deal.gift.empty()) {
		deal.deed = &layOnBoard;
		deal.about = ToText(deal.gift[0].iId) + "#" + ToText(deal.gift[0].iVal);
		deal.gift.clear();
	}
	Ledger::Begin(deal);
}

void BuyGold(int diamondToGoldId, Vec3 from)
{
	if (const auto &row = ShopFactory::GetInstance().GetDiamondToGoldItem(diamondToGoldId))
		Ledger::Begin({.price = {Diamonds(row->mDiamond)},
			.gift = {{.iType = enAwardType_Prop, .iId = enPropId_Gold, .iVal = row->mGold}},
			.deed = &countPurchase,
			.once = "gold",
			.from = from});
}

bool CanRenew(int shopId)
{
	const auto &row = ShopFactory::GetInstance().GetShopItem(shopId);
	return row && shopId != GlobalNumber(enGlobal::KEY_MONTH_CARD_SHOPID) && LeftOf(*row) < row->mBuyCount;
}

Deal::Awards PriceOfRenewal()
{
	return {Diamonds(GlobalNumber(enGlobal::KEY_SHOP_RESET))};
}

void Renew(const std::vector<int> &shopIds, Deal rest)
{
	rest.price = PriceOfRenewal();
	rest.once = "new goods";
	ShopSystem::SendRemoveShopItemList(shopIds, rest);
}
}
