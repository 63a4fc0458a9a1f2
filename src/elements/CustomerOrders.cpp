// The part of ElementFactory that is about orders: which one a building has, and how far it is.

#include "board/TileMapEditorManager.h"
#include "board/rules/Search.h"
#include "elements/ElementFactory.h"
#include "engine/Random.h"
#include "model/Actor.h"
#include "tutorial/GuideManager.h"

#include <algorithm>
#include <iterator>
#include <ranges>

using Orders = std::vector<RecordRef<QVGame::ElementProduceItem>>;

namespace {
constexpr int LastLevelWithoutOrders = 3;
constexpr const char *strRoles[] = {"renwu3-adapt", "renwu4-adapt", "renwu5-adapt"}; // the customers

bool Stands(int element)
{
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Board *board = manager ? manager->GetBoard() : nullptr;
	return board && element > 0 && FindOpen(*board, element);
}

// Something on the board is already being made, or has been made, for this order.
bool HasBegun(const RecordRef<QVGame::ElementProduceItem> &order)
{
	return Stands(order->mCookingElement) || Stands(order->mFinishElement);
}

ElementFactory::OrderInfo NewOrder(int id)
{
	return {.iOrderID = id, .strOrderCustomer = strRoles[RandomInt(0, std::size(strRoles))]};
}
}

std::vector<int> ElementFactory::ShopOrderIDs() const
{
	std::vector<int> shops;
	for (const auto &order : ElementProduceItemList())
		if (!std::ranges::count(shops, order->mElementProducer))
			shops.push_back(order->mElementProducer);
	return shops;
}

// The highest one that is open to the player, but the last one comes again only when there is no other.
ElementFactory::OrderInfo ElementFactory::CustomerOrderElement(const Orders &orders, int level) const
{
	const OrderInfo &last = (*AllocationOrder)[orders[0]->mElementProducer];
	if (last.iOrderID > 0 && !last.isFinish)
		return last;
	for (const auto &order : std::views::reverse(orders))
		if (order->mID != last.iOrderID && order->mUnLockLevel <= level)
			return NewOrder(order->mID);
	return NewOrder(last.iOrderID > 0 ? last.iOrderID : orders[0]->mID);
}

std::optional<ElementFactory::OrderInfo> ElementFactory::CustomerOrder(int shopId)
{
	const ElementFactory &elements = GetInstance();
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
		allocated = elements.CustomerOrderElement(orders, profile->mPlayerLevel);
	return allocated;
}

int ElementFactory::CustomerOrderElements(int shopId)
{
	const RecordRef<PlayInfoData> profile = OwnProfile();
	if (profile && profile->mPlayerLevel <= LastLevelWithoutOrders &&
		!GuideManager::isFunctionOpen(GuideFunctionOpen_Order) &&
		GuideManager::GetInstance().mCurrentGuide != enGuide_GuideMakeOrder)
		return -1;
	const std::optional<OrderInfo> order = CustomerOrder(shopId);
	return order ? order->iOrderID : 0;
}

void ElementFactory::DeleteOrder(int shopId)
{
	const auto order = AllocationOrder->find(GetInstance().ElementShopProducer(shopId));
	if (order != AllocationOrder->end())
		order->second.isFinish = true;
}

std::optional<ElementFactory::ElementShopInfo> ElementFactory::ShopOrderState(int shopId)
{
	const ElementFactory &elements = GetInstance();
	if (!std::ranges::count(elements.ShopOrderIDs(), shopId))
		return std::nullopt;
	const auto allocated = AllocationOrder->find(shopId);
	const auto &order =
		elements.ElementProduceItem(allocated == AllocationOrder->end() ? 0 : allocated->second.iOrderID);
	if (order) {
		if (Stands(shopId))
			return ElementShopInfo{
				shopId, elements.isEnoughOrderMaterials(order->mID) ? FenroOrderState_Ready : FenroOrderState_NoWork};
		if (Stands(order->mCookingElement))
			return ElementShopInfo{order->mCookingElement, FenroOrderState_Cooking};
		if (Stands(order->mFinishElement))
			return ElementShopInfo{order->mFinishElement, FenroOrderState_Finish};
	}
	const Ref<TileMapEditorManager> manager = TileMapEditorManager::instance;
	const Board *board = manager ? manager->GetBoard() : nullptr;
	return ElementShopInfo{board && FindOpenOrIsotope(*board, shopId) ? 0 : -1};
}
