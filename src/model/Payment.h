#pragma once

#include "config/AwardList.h"
#include "engine/Handler.h"
#include "engine/PerRun.h"
#include "garden/BoardCounters.h"
#include "records/gs_shared.h"

#include <memory>
#include <vector>

// From this level on, workers and magic sticks are for sale.
constexpr int LevelOfOffers = 6;

// What something costs, sorted by who counts it: the server, the game, or the bag.
struct Price {
	int diamonds = 0;
	std::vector<Award> counters; // one line a counter
	std::vector<Award> items;    // in the bag
};

// Finds out whether the player can pay, and wants to. If he lacks gold, he may have it for diamonds; if he lacks
// anything else, he is told so. Nothing is taken here; that is the ledger's part.
class Payment : public std::enable_shared_from_this<Payment> {
public:
	// Calls `agreed` with the price, at once or later, or with null when the player cannot or will not pay. Of several
	// lines of diamonds only the first one counts.
	static void Agree(const std::vector<GSProto::AwardUnit> &costs, Handler<const Price *> agreed);
	// The currency that stands for an award, by its own name or as an item; eP_None for all other things.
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
