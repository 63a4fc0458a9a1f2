#include "elements/CustomerOrders.h"

#include "board/TileMapEditorManager.h"
#include "engine/Random.h"
#include "garden/ElementFactory.h"
#include "garden/rules/Search.h"
#include "model/OpenFunctions.h"
#include "model/OwnPlayer.h"
#include "model/OwnedItems.h"

#include <algorithm>
#include <iterator>
#include <ranges>

using Orders = std::vector<RecordRef<QVGame::ElementProduceItem>>;

namespace {
constexpr int LastLevelWithoutOrders = 3;
constexpr const char *strRoles[] = {"renwu3-adapt", "renwu4-adapt", "renwu5-adapt"}; // the customers

bool Stands(int element)
{
	const Board *board = TheBoard();
	return board && element > 0 && FindOpen(*board, element);
}

// Whether the building on the board is working at this order, or has finished it.
bool HasBegun(const RecordRef<QVGame::ElementProduceItem> &order)
{
	return Stands(order->mCookingElement) || Stands(order->mFinishElement);
}

CustomerOrders::OrderInfo NewOrder(int id)
{
	return {.iOrderID = id, .strOrderCustomer = strRoles[RandomInt(0, std::size(strRoles))]};
}
}

// Returns the building's last order if it is not finished. Otherwise chooses the highest order that is open to the
// player; the last one again only when there is no other.
CustomerOrders::OrderInfo CustomerOrders::CustomerOrderElement(const Orders &orders, int level)
{
	const OrderInfo &last = (*AllocationOrder)[orders[0]->mElementProducer];
	if (last.iOrderID > 0 && !last.isFinish)
		return last;
	for (const auto &order : std::views::reverse(orders))
		if (order->mID != last.iOrderID && order->mUnLockLevel <= level)
			return NewOrder(order->mID);
	return NewOrder(last.iOrderID > 0 ? last.iOrderID : orders[0]->mID);
}

std::optional<CustomerOrders::OrderInfo> CustomerOrders::CustomerOrder(int shopId)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	const int producer = elements.ElementShopProducer(shopId);
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (producer == 0 || !profile)
		return std::nullopt;
	const Orders orders = elements.ElementProduceItemList(producer);
	OrderInfo &allocated = (*AllocationOrder)[producer];
	const auto begun = std::ranges::find_if(orders, HasBegun);
	if (begun != orders.end() && (*begun)->mID != allocated.iOrderID)
		allocated = NewOrder((*begun)->mID);
	else
		allocated = CustomerOrderElement(orders, profile->mPlayerLevel);
	return allocated;
}

int CustomerOrders::CustomerOrderElements(int shopId)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (profile && profile->mPlayerLevel <= LastLevelWithoutOrders &&
		!OpenFunctions::isFunctionOpen(GuideFunctionOpen_Order) && !areIntroduced)
		return -1;
	const std::optional<OrderInfo> order = CustomerOrder(shopId);
	return order ? order->iOrderID : 0;
}

void CustomerOrders::DeleteOrder(int shopId)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	OrderInfo &order = (*AllocationOrder)[elements.ElementShopProducer(shopId)];
	order.isFinish = true;
	// An order that became ready while the game was closed may not be known here. It is noted now, so that the next
	// customer wants something else.
	for (const auto &row : elements.ElementProduceItemList(shopId))
		if (row->mFinishElement == shopId)
			order.iOrderID = row->mID;
}

std::optional<CustomerOrders::ElementShopInfo> CustomerOrders::ShopOrderState(int shopId)
{
	const ElementFactory &elements = ElementFactory::GetInstance();
	if (!std::ranges::count(elements.ShopOrderIDs(), shopId))
		return std::nullopt;
	const auto allocated = AllocationOrder->find(shopId);
	const int waiting = allocated == AllocationOrder->end() ? 0 : allocated->second.iOrderID;
	if (waiting > 0 && Stands(shopId))
		return ElementShopInfo{
			shopId, isEnoughOrderMaterials(waiting) ? FenroOrderState_Ready : FenroOrderState_NoWork};
	// Saves time: without the shop there is no order either, and each one would be searched for on the whole board.
	const Board *board = TheBoard();
	if (!board || !FindOpenOrIsotope(*board, shopId))
		return ElementShopInfo{-1};
	// An order that has begun stands on the board, even if this run does not know of it.
	for (const auto &order : elements.ElementProduceItemList(shopId)) {
		if (Stands(order->mCookingElement))
			return ElementShopInfo{order->mCookingElement, FenroOrderState_Cooking};
		if (Stands(order->mFinishElement))
			return ElementShopInfo{order->mFinishElement, FenroOrderState_Finish};
	}
	return ElementShopInfo{0};
}

bool CustomerOrders::isEnoughOrderMaterials(int order)
{
	const auto &row = ElementFactory::GetInstance().ElementProduceItem(order);
	return row && OwnedItems::isEnoughMaterials(row->mNeedMaterial);
}
