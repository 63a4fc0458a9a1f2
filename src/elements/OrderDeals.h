#pragma once

#include "model/Ledger.h"

namespace QVGame {
struct ElementProduceItem;
}

// How the player pays for the orders of customers. The window of an order calls these functions (FenroOrderScript). The
// ledger ensures that he pays only once, and that the building then does what he has paid for.

// What an order costs with the materials that the player has now. Diamonds replace missing materials.
struct OrderCost {
	Deal::Awards given;
	Deal::Awards missing;
	int diamonds = 0;
};
OrderCost CostOf(const QVGame::ElementProduceItem &order);
// Returns what a tap on the finished goods gives: each kind of element once, with its amount.
Deal::Awards PayOf(int goods);

// Pays the order. Then the building begins.
void BeginOrder(int order, const OrderCost &cost);
// Pays diamonds, and then ends the building's work at this order at once.
void SpeedUpOrder(int order, int diamonds);
