#pragma once

#include <string_view>

// What the player pays for the orders of customers. The window asks (see FenroOrderScript), the ledger sees to it that
// it is paid once, and that the building does what it was paid for.

// Diamonds stand in for what is missing of the materials, a list of awards (see AwardList.h). Then the building begins.
void BeginOrder(int order, int diamonds, std::string_view materials);
// What the building works at is ready at once.
void SpeedUpOrder(int order, int diamonds);
