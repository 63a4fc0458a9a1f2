#pragma once

#include "model/Ledger.h"

namespace QVGame {
struct ElementProduceItem;
}

// What the player pays for the orders of customers. The window asks (see FenroOrderScript), the ledger sees to it that
// it is paid once, and that the building does what it was paid for.

// What an order costs with the materials that the player has now. Diamonds stand in for those that are missing.
struct OrderCost {
	Deal::Awards given;
	Deal::Awards missing;
	int diamonds = 0;
};
OrderCost CostOf(const QVGame::ElementProduceItem &order);
// What a tap on the goods gives, each kind once with its number.
Deal::Awards PayOf(int goods);

// Pays the order. Then the building begins.
void BeginOrder(int order, const OrderCost &cost);
// Pays, and the order that the building works at is ready at once.
void SpeedUpOrder(int order, int diamonds);
