#pragma once

#include "engine/PerRun.h"
#include "garden/ElementFactory.h"

#include <map>
#include <optional>
#include <string>

// The orders that customers bring to buildings: which order a building has, and how far the building is with it.
class CustomerOrders {
public:
	// The order that a customer has brought to a building. It stays until its goods are collected; after a restart
	// another customer may have brought another one, unless the building has begun already.
	struct OrderInfo {
		int iOrderID = 0;
		std::string strOrderCustomer; // the name of a portrait
		bool isFinish = false;
	};
	// Returns the order of a building, found by any of the building's elements. Returns nothing for other elements, and
	// before the login.
	static std::optional<OrderInfo> CustomerOrder(int shopId);
	// Returns the number of a building's order; 0 when there is none, -1 while the player has not come far enough for
	// orders.
	static int CustomerOrderElements(int shopId);
	// Whether the tutorial about customers is running. The first customers come with it.
	inline static PerRun<bool> areIntroduced;
	// To be called when the goods of a building's order have been collected.
	static void DeleteOrder(int shopId);
	// To be called when another player signs in, as he has customers of his own.
	static void ForgetAll() { AllocationOrder->clear(); }

	enum FenroOrderState {
		FenroOrderState_NoWork, // waits for materials
		FenroOrderState_Cooking,
		FenroOrderState_Ready, // the player has all materials
		FenroOrderState_Finish,
	};
	// How far a building is with its order, and which element it is on the board: 0 when it has no order, -1 when it is
	// not there. ShopOrderState returns nothing for elements that take no orders.
	struct ElementShopInfo {
		int mCurrentElement = -1;
		FenroOrderState mType = FenroOrderState_NoWork;
	};
	static std::optional<ElementShopInfo> ShopOrderState(int shopId);
	static bool isEnoughOrderMaterials(int order); // whether the player has all materials for it

private:
	static OrderInfo CustomerOrderElement(const std::vector<RecordRef<QVGame::ElementProduceItem>> &orders, int level);

	// The orders of all buildings, by the first element of each building.
	inline static PerRun<std::map<int, OrderInfo>> AllocationOrder;
};
