#pragma once

#include "elements/CustomerOrders.h"

class Sprite;

// Shows the state of an order: nothing, a turning hourglass, an exclamation mark, or a tick.
void ShowOrderMark(Sprite &mark, CustomerOrders::FenroOrderState state);
