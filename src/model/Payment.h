#pragma once

#include "config/AwardList.h"
#include "engine/Handler.h"
#include "engine/PerRun.h"
#include "garden/BoardCounters.h"
#include "records/gs_shared.h"

#include <memory>
#include <vector>

// The player's level from which workers and magic sticks are for sale.
constexpr int LevelOfOffers = 6;

// A price, sorted by who counts the currency: the server, the game, or the bag.
struct Price {
	int diamonds = 0;
	std::vector<Award> counters; // one entry for each counter
	std::vector<Award> items;    // in the bag
};

// Finds out whether the player can pay, and wants to. If he lacks gold, it is offered for diamonds; if he lacks
// anything else, he is told so. Takes nothing: the ledger does that.
class Payment : public std::enable_shared_from_this<Payment> {
public:
	// Calls `agreed` with the price, at once or later, or with null when the player cannot or will not pay. Of several
	// lines of diamonds only the first one counts.
	static void Agree(const std::vector<GSProto::AwardUnit> &costs, Handler<const Price *> agreed);
	// Returns the currency of an award, whether given by its counter or as an item; eP_None for everything else.
	static ePropId CurrencyOf(int type, int id);

private:
	void Read(const std::vector<GSProto::AwardUnit> &costs);
	void Test();
	bool HasDiamonds() const;
	bool HasItems() const;
	int Missing(const Award &line) const;
	static void ShowMore(const Award &line);
	void OfferGold(Award &line, int missing);
	void End(bool isAgreed);

	Price mPrice;
	Handler<const Price *> mAgreed;

	// The payment that offers gold for diamonds. There is only one box for that, and it keeps the payment alive.
	inline static PerRun<std::weak_ptr<Payment>> asking;
};
