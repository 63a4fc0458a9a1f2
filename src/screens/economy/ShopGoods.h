#pragma once

#include "engine/Handler.h"
#include "engine/Math.h"
#include "records/gs_shared.h"
#include "records/qv_shop.h"

#include <vector>

struct Deal;

// Buying rows of the table "Shop", and gold for diamonds, on whatever screen they are shown: the market, the shop of
// magic sticks, the month card, the wheel. What was paid for comes exactly once (see Ledger.h).
namespace shopGoods {

int GlobalNumber(int key); // a number from the table "Global"; 0 when it has none

// The price of a row, in the form for PriceFigure and the ledger; empty for a present.
std::vector<GSProto::AwardUnit> PriceOf(int shopId);

// Returns how often the player may still buy a row today. The server counts. Only for rows with a daily limit: without
// one (mBuyCount is 0), the result is 0 or less, though the player may buy on.
int LeftOf(const QVGame::ShopItem &row);

struct Purchase {
	int shopId = 0;
	Vec3 from{0};            // the goods fly from there
	int element = 0;         // what is sold in place of the row's own element
	bool isForBoard = false; // whether the goods lie on the board at once, not in a bubble
};
void Buy(const Purchase &purchase, Handler<bool> onEnd = {});
void BuyGold(int diamondToGoldId, Vec3 from);
// Whether goods of this row were sold and can be renewed before the next day. The present of the month card cannot.
bool CanRenew(int shopId);
std::vector<GSProto::AwardUnit> PriceOfRenewal(); // from the table "Global"
// Pays the price of a renewal, after which all these rows can be bought again.
void Renew(const std::vector<int> &shopIds, Deal rest);
}
