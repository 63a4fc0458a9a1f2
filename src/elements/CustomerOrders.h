#pragma once

#include "engine/PerRun.h"
#include "garden/ElementFactory.h"

#include <map>
#include <optional>
#include <string>

// Customers come to the buildings that take orders. Which order a building has, and how far it is.
class CustomerOrders {
public:
	// The order that a customer has brought to a building. It stays until its goods are collected; after a restart
	// another customer may have brought another one, unless the building has begun already.
	struct OrderInfo {
		int iOrderID = 0;
		std::string strOrderCustomer; // the name of a portrait
		bool isFinish = false;
	};
	// By any element of the building. None for other elements, and before the login.
	static std::optional<OrderInfo> CustomerOrder(int shopId);
	// The number of that order; 0 when there is none, -1 while the player has not come far enough for orders.
	static int CustomerOrderElements(int shopId);
	// The first customers come with their tutorial.
	inline static PerRun<bool> areIntroduced;
	// The goods of the building's order have been collected.
	static void DeleteOrder(int shopId);
	// Another player has signed in, who has customers of his own.
	static void ForgetAll() { AllocationOrder->clear(); }

	enum FenroOrderState {
		FenroOrderState_NoWork, // waits for materials
		FenroOrderState_Cooking,
		FenroOrderState_Ready, // the player has them
		FenroOrderState_Finish,
	};
	// How far a building is, and as which element it stands on the board: 0 when it has no order, -1 when it is not
	// there. None for elements that are no such building.
	struct ElementShopInfo {
		int mCurrentElement = -1;
		FenroOrderState mType = FenroOrderState_NoWork;
	};
	static std::optional<ElementShopInfo> ShopOrderState(int shopId);
	static bool isEnoughOrderMaterials(int order); // what the player has for it

private:
	static OrderInfo CustomerOrderElement(const std::vector<RecordRef<QVGame::ElementProduceItem>> &orders, int level);

	// By the first element of the building.
	inline static PerRun<std::map<int, OrderInfo>> AllocationOrder;
};
