#pragma once

#include "elements/CustomerOrders.h"

class Sprite;

// How an order stands: nothing, an hourglass that turns, a call, or a tick.
void ShowOrderMark(Sprite &mark, CustomerOrders::FenroOrderState state);
