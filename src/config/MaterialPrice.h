#pragma once

#include "engine/Record.h"

#include <vector>

namespace GSProto {
struct AwardUnit;
}
namespace QVGame {
struct ItemItem;
}

// Whoever lacks materials or gold can have them for diamonds.

// The row of a material or of gold in the table "Item"; none for all else, such as elements.
const RecordRef<QVGame::ItemItem> &MaterialOf(const GSProto::AwardUnit &material);
// In diamonds, with a fraction; 0 for what is not for sale.
double PriceOfOne(const GSProto::AwardUnit &material);
// All of it, in whole diamonds.
int DiamondsFor(const std::vector<GSProto::AwardUnit> &materials);
