#pragma once

#include "engine/Record.h"

#include <vector>

namespace GSProto {
struct AwardUnit;
}
namespace QVGame {
struct ItemItem;
}

// The prices in diamonds of materials and gold, for players who lack them.

// Returns the row of a material or of gold in the table "Item"; null for everything else, such as elements.
const RecordRef<QVGame::ItemItem> &MaterialOf(const GSProto::AwardUnit &material);
// Returns the price of one piece in diamonds, with a fraction; 0 when it is not for sale.
double PriceOfOne(const GSProto::AwardUnit &material);
// Returns the price of all materials together, rounded up to whole diamonds.
int DiamondsFor(const std::vector<GSProto::AwardUnit> &materials);
